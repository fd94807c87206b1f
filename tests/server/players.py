#!/usr/bin/python3
"""Two hundred players save what they win, all at once. In the middle the service is killed. Whatever it has acknowledged must be there.

    players.py SERVICE PORT            with the database $DATABASE
"""
import http.client
import json
import os
import socket
import subprocess
import sys
import threading
import time
import urllib.error
import urllib.request

SERVICE, PORT, DATABASE = *sys.argv[1:], os.environ["DATABASE"]
ADDRESS = f"http://127.0.0.1:{PORT}/live/login"
PLAYERS, ROUNDS = 200, 6


def ask(address, body=None):
    """Again and again while nobody listens or the answer is cut off, as the game does."""
    while True:
        try:
            request = urllib.request.Request(address, body and json.dumps(body).encode(), method="PUT" if body else "GET")
            return urllib.request.urlopen(request, timeout=60).read().decode()
        except (OSError, http.client.HTTPException) as error:
            if isinstance(error, urllib.error.HTTPError) and error.code < 500:
                print("a player is unknown to the service that has given him his number", flush=True)
                service.kill()
                os._exit(1)
            time.sleep(0.05)


def start():
    with open("service.log", "w+") as log:
        service = subprocess.Popen([SERVICE, DATABASE, PORT], stderr=log)
        while service.poll() is None:
            try:
                socket.create_connection(("127.0.0.1", int(PORT))).close()
                return service
            except OSError:
                time.sleep(0.05)
        log.seek(0)
        sys.exit(log.read())


def table(player, operation, entries):
    content = json.dumps({"TableName": "Progress", "SaveKeys": entries})
    answer = ask(ADDRESS, {"operation": operation, "userId": player, "tableName": "Progress", "content": content})
    return {entry["KeyName"]: entry["Value"] for entry in json.loads(answer)["SaveKeys"]}


def play(device):
    player = ask(f"{ADDRESS}?userId=&operation=validate&privateId={device}&canAssignNewId=True")
    for won in range(1, ROUNDS + 1):
        table(player, "update", [{"KeyName": f"Engine{won}", "Value": device}, {"KeyName": "Count", "Value": won}])
        acknowledged[device] = player, won


acknowledged = {}
service = start()
threads = [threading.Thread(target=play, args=(f"device{number}",), daemon=True) for number in range(PLAYERS)]
for thread in threads:
    thread.start()
while sum(won for _, won in list(acknowledged.values())) < PLAYERS * ROUNDS // 2:
    time.sleep(0.01)
service.kill()
service.wait()
before = dict(acknowledged)
service = start()
lost = [device for device, (player, won) in before.items() if table(player, "read", []).get("Count", 0) < won]
for thread in threads:
    thread.join()
everything = {f"Engine{won}" for won in range(1, ROUNDS + 1)}
for device, (player, _) in acknowledged.items():
    kept = table(player, "read", [])
    if kept.pop("Count") != ROUNDS or kept != dict.fromkeys(everything, device):
        lost.append(device)
service.kill()
service.wait()
if lost or len({player for player, _ in acknowledged.values()}) != PLAYERS:
    sys.exit(f"of {len(acknowledged)} players these have lost something: {lost}")
