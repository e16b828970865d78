; The program's tray menu reads and switches this very entry, so its name and its argument are the program's own.
!macro customInstall
  ${if} ${Silent}
    ; Only the program itself installs without a window, to renew itself: it has closed for that and waits to be opened.
    ; Whether it opens with Windows is the shopkeeper's own choice by now.
    Exec '"$INSTDIR\NuvraRazidi.exe"'
  ${else}
    WriteRegStr HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "NuvraRazidi" '"$INSTDIR\NuvraRazidi.exe" --na-bandeja'
  ${endIf}
!macroend

!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "NuvraRazidi"
  ${endIf}
!macroend
