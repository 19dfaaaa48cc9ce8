#!/usr/bin/env python3
"""Makes other content out of content/, as its makers may publish it one day.

usage: tools/vary_content.py ids|few|many FOLDER [NUMBER]

  ids    every id is another one, with gaps, and not the number of its pictures
  few    a third of everything is gone; NUMBER chooses which
  many   NUMBER times as much, or 10 times

build/play/bin/packer FOLDER PACKAGE packs it for ./play --package, and for bench_finger, which has it published
while somebody plays. A copy of build/package is a quick start for PACKAGE.
"""
import json
import random
import re
import shutil
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
MASTER_CHECK = (ROOT / "tools/packer/MasterCheck.cpp").read_text()
KINDS = dict(re.findall(r"(KIND_\w+) = (\d+)", (ROOT / "src/data/compati/ItemParam.h").read_text()))

# Where ids stand, and the maps that they lead into.
LINKS = re.findall(r'\{"([^"]+)", "(\w+(?:Map|Table))"\}', MASTER_CHECK)
LINKS += [("plans/#", "missionMap"), ("plans/*/forerunner", "missionMap")]
ITEMS = {int(KINDS[kind]): name for kind, name in re.findall(r'\{Kinds::(\w+), "(\w+)"\}', MASTER_CHECK)}

VARIED = {"yolkmoteMap", "voiceMap", "recipeNoteMap", "usefulMap", "decorationMap", "stampMap", "avatarMap",
          "commentMap", "missionMap", "gachaMap", "setItemMap", "questionMap", "linkageMap", "bannerTable",
          "interTable", "onlyShowMap"}
MULTIPLIED = {"yolkmoteMap", "missionMap", "stampMap", "avatarMap", "decorationMap", "utensilMap"}
# The program itself knows these.
KNOWN = {"yolkmoteMap": {6}, "usefulMap": {1, 8, 62, 63}, "avatarMap": {1, 2, 3}, "commentMap": {1},
         "recipeNoteMap": {1}}
# Pictures that are named by an id.
NAMED_BY_ID = {"yolkmoteMap": "yolkmote/*/*-happening*.svg", "decorationMap": "room/*/*-bg.svg"}


def heirs(variant, number, chance, name, id):
    """The ids that take the place of this one."""
    if variant == "many":
        return [id + 300 * n for n in range(number if name in MULTIPLIED else 1)]
    if name not in VARIED or id in KNOWN.get(name, ()):
        return [id]
    if variant == "ids":
        return [id * 3 + 700]
    return [id] if chance.random() > 1 / 3 else []


def places(node, way):
    """Each holder and key at this way; after "#" the key itself is the id."""
    for key in list(node if isinstance(node, dict) else range(len(node))):
        if way[0] not in ("*", "#", str(key)):
            continue
        if way[1:]:
            yield from places(node[key], way[1:])
        else:
            yield node, key


def relink(document, way, heir):
    gone = []
    for holder, key in places(document, way):
        id = int(key if way[-1] == "#" else holder[key])
        if id <= 0:
            continue
        if heir(id) is None:
            gone.append((holder, key))
        elif way[-1] != "#":
            holder[key] = heir(id)
        elif heir(id) != id:
            holder[str(heir(id))] = holder.pop(key)
    for holder, key in reversed(gone):
        del holder[key]


def exchange_items(node, heir):
    """Money takes the place of those that are gone."""
    if isinstance(node, dict) and "kind" in node and "num" in node and node.get("id", 0) > 0:
        id = heir(ITEMS.get(node["kind"]), node["id"])
        node.update({"id": id} if id else {"kind": 0, "id": 0, "num": 100})
    for entry in node.values() if isinstance(node, dict) else node if isinstance(node, list) else ():
        exchange_items(entry, heir)


def main(variant, folder, number=10):
    chance = random.Random(number)
    shutil.rmtree(folder, ignore_errors=True)
    shutil.copytree(ROOT / "content", folder)
    plans = folder / "server/missions.json"
    files = [plans, *sorted(folder.glob("master/*.json")), *sorted(folder.glob("texts/*/*.json"))]
    documents = {file: json.loads(file.read_text()) for file in files}
    documents[plans] = {"plans": documents[plans]}

    become = {}
    for document in documents.values():
        for name in document:
            if name.endswith(("Map", "Table")):
                ids = become.setdefault(name, {})
                for id in map(int, document[name]):
                    if id not in ids:
                        ids[id] = heirs(variant, number, chance, name, id)

    def heir(name, id):
        return next(iter(become.get(name, {}).get(id, [id])), None)

    for file, document in documents.items():
        for way, name in LINKS:
            relink(document, way.split("/"), lambda id: heir(name, id))
        exchange_items(document, heir)
        for name in become.keys() & document.keys():
            document[name] = {str(new): {**record, **({"id": new} if "id" in record else {})}
                              for id, record in document[name].items() for new in become[name][int(id)]}
        for id, news in become["missionMap"].items():
            if title := document.pop(f"mission.title.{id}", None):
                document.update({f"mission.title.{new}": title for new in news})
        if file == plans:
            document = {str(int(id) + 300 * n): plan for id, plan in document["plans"].items()
                        for n in range(number if variant == "many" else 1)}
        file.write_text(json.dumps(document, ensure_ascii=False))

    for name, pictures in NAMED_BY_ID.items():
        for picture in list(folder.glob("rsrc/" + pictures)):
            group, id, rest = picture.name.split("-")
            for new in become[name][int(id)]:
                copy = folder / f"rsrc/{group}/{new}/{group}-{new}-{rest}"
                copy.parent.mkdir(exist_ok=True)
                if copy != picture:
                    shutil.copyfile(picture, copy)


if __name__ == "__main__":
    if len(sys.argv) not in (3, 4) or sys.argv[1] not in ("ids", "few", "many"):
        sys.exit(__doc__)
    main(sys.argv[1], Path(sys.argv[2]), *map(int, sys.argv[3:]))
