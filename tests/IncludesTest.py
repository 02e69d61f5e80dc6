#!/usr/bin/env python3
"""Reports includes that go up. src/CMakeLists.txt and src/engine/CMakeLists.txt list the parts from lowest to highest.

Also reports files that search for components without including SceneObject.h, which has the templates for it. They
compile, but link only as long as some other file instantiates the same templates."""
import re
import sys
from pathlib import Path

src = Path(__file__).resolve().parents[1] / "src"
client = re.search(r"foreach\(folder (.*)\)", (src / "CMakeLists.txt").read_text())[1].split()
engine = re.findall(r"add_subdirectory\((\w+)\)", (src / "engine/CMakeLists.txt").read_text())
level = {name: i for i, name in enumerate([f"engine/{part}" for part in engine] + client)}


def part_of(file):
    folders = file.split("/")
    return "/".join(folders[:2 if folders[0] == "engine" else 1])


texts = {str(file.relative_to(src)): file.read_text()
         for file in sorted(src.rglob("*/*")) if file.suffix in (".h", ".cpp")}
includes = {name: re.findall(r'^#include "(.*)"', text, re.MULTILINE) for name, text in texts.items()}
component_search = re.compile(r"GetComponent(|InChildren|sInChildren|InParents)<")
component_search_header = "engine/core/SceneObject.h"


def all_included(name):
    """The file and all that it includes, directly or not."""
    found, left = set(), [name]
    while left:
        file = left.pop()
        if file not in found:
            found.add(file)
            left += includes.get(file, [])
    return found


wrong = []
for name, included in includes.items():
    wrong += [f"{name} includes {file}" for file in included if level[part_of(file)] > level[part_of(name)]]
    if component_search.search(texts[name]) and component_search_header not in all_included(name):
        wrong.append(f"{name} lacks {component_search_header}")

print("\n".join(wrong) or "No include goes up, and none is missing.")
sys.exit(bool(wrong))
