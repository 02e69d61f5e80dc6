#!/usr/bin/env python3
"""Tests which packages tools/setup installs on different systems, and what it prints if it can't."""
import os
import subprocess
import sys
import tempfile
from pathlib import Path

setup = Path(__file__).resolve().parents[1] / "tools/setup"
packages = """# A comment
g++ (>= 12)   compiler
libboost-dev (>= 1.81) | libboost1.81-dev  web sockets
zlib1g-dev    compression
"""
everything = {"g++": "4:12.2.0-3", "libboost1.81-dev": "1.81.0-5", "zlib1g-dev": "1:1.2.13"}
cases = [  # installed, offered, packages it then installs, expected output
    (everything, {}, "", ""),
    ({}, everything | {"libboost-dev": "1.74.0.3"}, "g++ libboost1.81-dev zlib1g-dev", "Missing: g++ (>= 12)"),
    ({}, everything | {"libboost-dev": "1.83.0.2"}, "g++ libboost-dev zlib1g-dev", ""),
    (everything | {"g++": "4:10.2.1-1"}, everything, "g++", ""),
    (everything | {"g++": "4:10.2.1-1"}, everything | {"g++": "4:10.2.1-1"}, "", "an older version: g++ (>= 12)"),
    ({}, {"g++": "4:12.2.0-3", "zlib1g-dev": "1:1.2.13"}, "", "older version: libboost-dev (>= 1.81) | libboost1.81-dev"),
]


def program(folder, name, text):
    path = folder / name
    path.write_text("#!/bin/sh\n" + text)
    path.chmod(0o755)


def run(folder, installed, offered):
    """Runs setup_packages as if these packages were installed and offered. Returns its output, its calls of apt-get,
    and the packages it installs."""
    (folder / "packages.txt").write_text(packages)
    (folder / "setup").write_text(setup.read_text())
    calls = folder / "calls"
    calls.write_text("")
    program(folder, "dpkg-query", "".join(f"echo '{name} installed {version}'\n" for name, version in installed.items()))
    program(folder, "apt-cache", "".join(f"printf '{name}:\\n  Installed: (none)\\n  Candidate: {version}\\n'\n"
                                         for name, version in offered.items()))
    program(folder, "apt-get", f'echo "$@" >>{calls}\n')
    program(folder, "sudo", '"$@"\n')
    result = subprocess.run(["bash", "-euc", "source ./setup; setup_packages"], cwd=folder, text=True,
                            env=os.environ | {"PATH": f"{folder}:{os.environ['PATH']}"},
                            stdin=subprocess.DEVNULL, stdout=subprocess.PIPE, stderr=subprocess.STDOUT)
    apt_calls = calls.read_text()
    return result.stdout, apt_calls, apt_calls.partition("--force-confold ")[2].strip()


failures = 0
for installed, offered, expected, expected_output in cases:
    with tempfile.TemporaryDirectory() as folder:
        output, calls, chosen = run(Path(folder), installed, offered)
    if chosen != expected or expected_output not in output or (installed is everything and output + calls):
        failures += 1
        print(f"With {installed} installed and {offered} offered, it installs: {chosen}\nand not: {expected}\n{output}")
sys.exit(failures > 0)
