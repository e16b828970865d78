#!/bin/sh
# Runs a command beside a real DLNA renderer, both in a network of their own: `unshare -n comRenderizador.sh COMMAND`.
set -e
ip link set lo up
ip link add loja type bridge
ip addr add 10.77.0.1/24 dev loja
ip link set loja up
gmediarender -I loja -u 11111111-2222-3333-4444-555555555555 -f "TV de verdade" \
  --gstout-videopipe="fakesink sync=true" --gstout-audiopipe="fakesink sync=true" >/dev/null 2>&1 &
tv=$!
trap 'kill $tv' EXIT
"$@"
