#!/usr/bin/env python3
"""Names each include that runs upwards: the CMake files list the parts from the lowest to the highest."""
import re
import sys
from pathlib import Path

src = Path(__file__).resolve().parents[1] / "src"
client = re.search(r"foreach\(folder (.*)\)", (src / "CMakeLists.txt").read_text())[1].split()
engine = re.findall(r"add_subdirectory\((\w+)\)", (src / "engine/CMakeLists.txt").read_text())
height = {name: i for i, name in enumerate([f"engine/{part}" for part in engine] + client)}


def part_of(file):
    folders = file.split("/")
    return "/".join(folders[:2 if folders[0] == "engine" else 1])


wrong = []
for file in sorted(src.rglob("*/*")):
    if file.suffix not in (".h", ".cpp"):
        continue
    name = str(file.relative_to(src))
    for included in re.findall(r'^#include "(.*)"', file.read_text(), re.MULTILINE):
        if height[part_of(included)] > height[part_of(name)]:
            wrong.append(f"{name} includes {included}")

print("\n".join(wrong) or "All includes run downwards.")
sys.exit(bool(wrong))
