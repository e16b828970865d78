; The program's tray menu reads and switches this very entry, so its name and its argument are the program's own.
!macro customInstall
  WriteRegStr HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "NuvraRazidi" '"$INSTDIR\NuvraRazidi.exe" --na-bandeja'
!macroend

!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "NuvraRazidi"
  ${endIf}
!macroend
