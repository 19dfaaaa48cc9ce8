#!/usr/bin/env python3
"""Draws every creature's pictures from one table, so that all of them keep the same body and eyes.

usage: tools/draw_creatures.py [NUMBER...]      (all creatures without an argument)

For creature N it writes below content/rsrc/yolkmote/N/: the placed creature's picture (image), the large
icon, the collection icon, the small palette icon and the skeleton. A creature is a yolk on its egg white;
`back` is drawn behind the yolk, `front` on it and under the face, `extra` over everything. The yolk spans
x -92..92, y -84..112; the eyes sit at x -34 and 34, y 14.
"""
import json
import re
import sys
from dataclasses import dataclass
from pathlib import Path

RSRC = Path(__file__).resolve().parent.parent / "content" / "rsrc"

COLOURS = {
    "cocoa": "#4A3328", "milk": "#FFFDF6", "cream": "#FFF6E3", "butter": "#FFC93C", "yolk": "#FFAE33",
    "shine": "#FFF1B8", "orange": "#FF9F43", "tomato": "#F2684A", "tomatoDark": "#B9472E", "leaf": "#7CC26B",
    "leafDark": "#5C9C50", "mint": "#8FD6D2", "mintDark": "#4FA7A2", "plum": "#9B7BB8", "blush": "#FF8A5C",
    "toast": "#E9B77C", "crust": "#B9773A", "nori": "#3F5A48", "soy": "#7A4A2C", "pink": "#F7A8B0",
}

WHITE = ('<path d="M-128 92 C-150 60 -108 44 -92 58 C-84 24 -40 24 -28 46 C0 26 44 30 52 52 C84 32 122 50 112 76 '
         'C150 82 138 118 96 114 C70 130 -84 130 -104 112 C-124 116 -138 106 -128 92Z" '
         'fill="$milk" stroke="$cocoa" stroke-width="7"/>')
BODY = "M-92 70 C-100 -20 -58 -84 0 -84 C58 -84 100 -20 92 70 C92 100 44 112 0 112 C-44 112 -92 100 -92 70Z"
SHADE = "M58 -46 C84 -14 88 40 80 84 C60 100 30 106 4 106 C52 84 72 24 58 -46Z"
SHINE = '<path d="M-60 -30 C-52 -52 -36 -62 -22 -66" fill="none" stroke="$shine" stroke-width="12"/>'
EYES = ('<ellipse cx="-34" cy="14" rx="9" ry="13" fill="$cocoa"/><ellipse cx="34" cy="14" rx="9" ry="13" fill="$cocoa"/>'
        '<circle cx="-31" cy="9" r="3.5" fill="#fff"/><circle cx="37" cy="9" r="3.5" fill="#fff"/>')
MOUTH = '<path d="M-12 30 Q0 44 12 30" fill="none" stroke="$cocoa" stroke-width="6"/>'
CHEEKS = ('<ellipse cx="-58" cy="36" rx="14" ry="9" fill="$blush" opacity=".75"/>'
          '<ellipse cx="58" cy="36" rx="14" ry="9" fill="$blush" opacity=".75"/>')
LINE = 'stroke="$cocoa" stroke-width="6"'


@dataclass
class Creature:
    name: str
    back: str = ""
    front: str = ""
    extra: str = ""
    extra_box: tuple = (-60, -140, 120, 80)  # x, y, width, height of what `extra` covers
    extra_on: str = "tip"  # the bone that carries it: tip (top of the head), face, body or root
    white: str = WHITE
    body: str = "$butter"
    shade: str = "$yolk"
    mouth: str = MOUTH


CREATURES = {
    1: Creature("sprout", extra=f'<path d="M0 -84 C-4 -104 -26 -118 -44 -112 C-40 -92 -22 -82 0 -84 C8 -108 34 -116 48 -104 '
                               f'C40 -88 20 -80 0 -84Z" fill="$leaf" {LINE}/>',
                extra_box=(-52, -122, 108, 44)),
    2: Creature("soy sauce", front=f'<path d="M-26 -80 C-20 -60 -6 -70 -2 -58 C4 -46 14 -64 26 -80 C10 -90 -12 -90 -26 -80Z" fill="$soy" {LINE}/>',
                extra=f'<path transform="translate(0 9)" d="M0 30 C-10 20 -30 22 -38 36 C-46 48 -60 44 -62 34 C-70 56 -44 68 -26 56 C-14 50 -6 44 0 40 '
                                  f'C6 44 14 50 26 56 C44 68 70 56 62 34 C60 44 46 48 38 36 C30 22 10 20 0 30Z" fill="$soy" {LINE}/>',
                mouth="",
                extra_box=(-72, 22, 144, 60), extra_on="face"),
    3: Creature("bacon", extra=f'<path d="M58 70 C74 82 78 104 70 128 L40 124 C46 106 44 90 36 78Z" fill="$tomato" {LINE}/>'
                              f'<path d="M64 92 C66 104 64 114 60 126" fill="none" stroke="$pink" stroke-width="7"/>'
                              f'<path d="M-94 56 C-50 76 50 76 94 56 C98 68 97 78 92 86 C50 104 -50 104 -92 86 C-97 78 -98 68 -94 56Z" fill="$tomato" {LINE}/>'
                              f'<path d="M-86 74 C-44 90 44 90 86 74" fill="none" stroke="$pink" stroke-width="8"/>',
                extra_box=(-102, 50, 204, 86), extra_on="body"),
    4: Creature("omelette", front=f'<path d="M-96 -2 C-92 -62 -52 -98 0 -98 C52 -98 92 -62 96 -2 C84 -20 68 -26 54 -16 C36 -34 16 -34 0 -20 '
                                  f'C-16 -34 -36 -34 -54 -16 C-68 -26 -84 -20 -96 -2Z" fill="#FFE28A" {LINE}/>'
                                  f'<path d="M-50 -54 L-30 -78 L-14 -50 L6 -82 L22 -50 L42 -74 L54 -48" fill="none" stroke="$tomato" stroke-width="12"/>'),
    5: Creature("boiled egg", front=f'<path d="M-88 -16 C-80 -64 -46 -98 0 -98 C46 -98 80 -64 88 -16 L66 -34 L44 -12 L22 -34 L0 -12 L-22 -34 L-44 -12 L-66 -34Z" '
                                    f'fill="$milk" {LINE}/><path d="M-56 -42 C-46 -62 -34 -72 -20 -78" fill="none" stroke="#fff" stroke-width="10"/>'
                                    f'<path d="M46 -66 C60 -54 68 -42 74 -30" fill="none" stroke="#EFE3CF" stroke-width="12"/>'),
    6: Creature("egg sushi", white=f'<path d="M-128 94 C-134 66 -104 58 -92 62 L92 62 C112 58 134 70 128 94 C130 118 104 122 92 122 L-92 122 '
                                   f'C-110 122 -130 118 -128 94Z" fill="$milk" stroke="$cocoa" stroke-width="7"/>'
                                   f'<path d="M-112 88l10 8M-116 104l12 -4M106 86l10 10M112 108l-12 -6M98 104l-4 8M-96 110l8 -6" stroke="#D8CBB6" stroke-width="5"/>',
                front=f'<path d="M-94 44 C-60 58 60 58 94 44 L90 92 C50 112 -50 112 -90 92Z" fill="$nori" {LINE}/>'
                      f'<path d="M-78 66 C-50 76 -20 78 0 78" fill="none" stroke="#5F7F68" stroke-width="6"/>',
                mouth='<path d="M-11 24 Q0 36 11 24" fill="none" stroke="$cocoa" stroke-width="6"/>'),
    7: Creature("hot spring egg", back='<g fill="none" stroke="#FFFFFF" stroke-width="10" opacity=".9"><path d="M-84 -60 C-100 -76 -70 -88 -86 -108"/>'
                                       '<path d="M86 -56 C70 -72 100 -86 84 -106"/></g>',
                extra=f'<rect x="-46" y="-108" width="92" height="32" rx="13" fill="$mint" {LINE}/><path d="M-44 -92H44" stroke="$milk" stroke-width="7"/>',
                extra_box=(-52, -114, 104, 44)),
    8: Creature("ramen egg", body="#E8A653", shade="#CF8136",
                extra=f'<g transform="translate(40 -72) rotate(14)"><path d="M0 -34 L10 -28 L22 -28 L26 -17 L35 -9 L31 3 L33 15 L22 21 L15 31 L3 29 L-9 33 '
                     f'L-17 24 L-29 20 L-29 8 L-35 -3 L-28 -13 L-26 -25 L-14 -27Z" fill="$milk" {LINE}/>'
                     f'<path d="M2 2 C6 -6 -8 -10 -12 0 C-16 14 8 20 16 8 C24 -8 8 -20 -4 -18" fill="none" stroke="$tomato" stroke-width="6.5"/></g>',
                extra_box=(-2, -114, 84, 84)),
    9: Creature("egg sandwich", back=f'<path d="M-118 100 L-118 -50 C-140 -70 -120 -108 -84 -104 L84 -104 C120 -108 140 -70 118 -50 L118 100Z" fill="$toast" stroke="$cocoa" stroke-width="7"/>'
                                     f'<path d="M-100 100 L-100 -56 C-112 -74 -100 -88 -80 -86 L80 -86 C100 -88 112 -74 100 -56 L100 100Z" fill="$cream"/>',
                front=f'<path d="M-96 66 C-80 54 -70 74 -54 66 C-40 58 -32 78 -16 72 C-4 66 8 80 22 72 C36 62 46 78 60 68 C72 58 84 70 96 62 L92 92 C50 112 -50 112 -92 92Z" fill="$leaf" {LINE}/>'),
    10: Creature("pudding", front=f'<path d="M-80 -30 C-66 -64 -36 -86 0 -86 C36 -86 66 -64 80 -30 C74 -14 62 -18 58 -30 C50 -42 38 -38 36 -28 C32 -8 12 -10 10 -28 '
                                  f'C6 -42 -8 -42 -12 -30 C-16 -14 -34 -14 -38 -30 C-44 -42 -54 -40 -58 -30 C-64 -14 -76 -16 -80 -30Z" fill="$soy" {LINE}/>'
                                  f'<path d="M-48 -50 C-38 -62 -28 -68 -16 -70" fill="none" stroke="#B98252" stroke-width="9"/>',
                 extra=f'<path d="M4 -104 C8 -122 22 -132 36 -134" fill="none" {LINE}/><circle cx="0" cy="-94" r="19" fill="$tomato" {LINE}/>'
                      f'<circle cx="-6" cy="-100" r="5" fill="#FFC9B8"/>', body="#FFDE7A", shade="#FFC85A",
                extra_box=(-26, -142, 72, 74)),
    11: Creature("rice bowl", white=f'<path d="M-124 56 C-110 30 -70 34 -60 44 C-30 24 40 24 62 42 C84 30 116 36 124 56Z" fill="$milk" stroke="$cocoa" stroke-width="7"/>',
                 extra=f'<path d="M-136 58 H136 C134 104 104 130 62 134 H-62 C-104 130 -134 104 -136 58Z" fill="$mint" stroke="$cocoa" stroke-width="7"/>'
                      f'<path d="M-122 84 C-96 100 -80 72 -54 88 C-30 102 -20 74 4 88 C28 102 36 74 62 88 C84 100 98 76 122 84" fill="none" stroke="$milk" stroke-width="8"/>',
                 mouth='<path d="M-11 28 Q0 40 11 28" fill="none" stroke="$cocoa" stroke-width="6"/>',
                extra_box=(-144, 50, 288, 92), extra_on="root"),
    12: Creature("carbonara",
                 front=f'<path d="M-92 4 C-104 -64 -58 -110 0 -108 C58 -110 104 -64 92 4 C92 20 74 20 72 4 C72 -16 62 -28 48 -26 C40 -12 24 -12 18 -26 '
                       f'C8 -14 -8 -14 -16 -26 C-24 -12 -42 -12 -48 -26 C-62 -28 -72 -16 -72 4 C-74 20 -92 20 -92 4Z" fill="#FFE9B0" {LINE}/>'
                       '<path d="M-80 -8 C-86 -60 -46 -92 -4 -90 M-62 -40 C-54 -66 -30 -76 -6 -72 C24 -68 30 -46 16 -40 C4 -36 -4 -48 4 -54 '
                       'M80 -8 C86 -56 54 -90 24 -90 M62 -34 C62 -56 52 -66 44 -70" fill="none" stroke="#E0B05C" stroke-width="6"/>'
                       f'<rect x="-58" y="-70" width="24" height="19" rx="5" fill="$tomato" {LINE} transform="rotate(-18 -47 -60)"/>'
                       f'<rect x="38" y="-84" width="24" height="19" rx="5" fill="$tomato" {LINE} transform="rotate(24 50 -74)"/>'),
    13: Creature("golden egg", back='<g fill="$butter" stroke="$cocoa" stroke-width="5"><path d="M-118 -44l7 15 16 3 -12 11 3 16 -14 -8 -14 8 3 -16 -12 -11 16 -3Z"/>'
                                    '<path d="M112 -74l6 12 13 2 -9 9 2 13 -12 -6 -12 6 2 -13 -9 -9 13 -2Z"/></g>',
                 extra=f'<path d="M-44 -70 L-52 -118 L-24 -98 L0 -128 L24 -98 L52 -118 L44 -70 C20 -62 -20 -62 -44 -70Z" fill="$plum" {LINE}/>'
                      f'<circle cy="-86" r="7" fill="$shine"/>', body="#FFDA4F", shade="#F5A91C",
                extra_box=(-60, -136, 120, 76)),
}


def creature(c, mouth=None):
    return (f'{c.white}{c.back}\n<path d="{BODY}" fill="{c.body}" stroke="$cocoa" stroke-width="7"/>\n'
            f'<path d="{SHADE}" fill="{c.shade}"/>{SHINE}\n{c.front}\n{CHEEKS}{EYES}{c.mouth if mouth is None else mouth}\n{c.extra}')


def write(path, width, height, view_box, body):
    path.parent.mkdir(parents=True, exist_ok=True)
    body = re.sub(r"\$([a-zA-Z]+)", lambda m: COLOURS[m.group(1)], body)
    path.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{view_box}" width="{width:g}" height="{height:g}" '
                    f'stroke-linejoin="round" stroke-linecap="round">\n{body}\n</svg>\n', encoding="utf-8")


# The skeleton. Bones by name: the parent, and the place in the drawing.
SCALE = 1.125
BONES = {"root": (None, 0, 118), "body": ("root", 0, 112), "tip": ("body", 0, -84), "face": ("body", 0, 22),
         "left_top": ("root", -130, -118), "right_bottom": ("root", 130, 124)}
SHUT_EYES = '<path d="M-44 16 Q-34 5 -24 16M24 16 Q34 5 44 16" fill="none" stroke="$cocoa" stroke-width="6"/>'
OPEN_MOUTH = '<path d="M-13 28 Q0 22 13 28 Q12 48 0 48 Q-12 48 -13 28Z" fill="$tomatoDark" stroke="$cocoa" stroke-width="5"/>'

ANIMATIONS = {
    "idle_loop": {
        "bones": {"body": {"scale": [[0, 1, 1, "ease"], [1.2, 1.025, 0.965, "ease"], [2.4, 1, 1]]},
                  "tip": {"rotate": [[0, -2.5, "ease"], [1.2, 2.5, "ease"], [2.4, -2.5]]},
                  "face": {"translate": [[0, 0, 0, "ease"], [1.3, 0, 2, "ease"], [2.4, 0, 0]]}},
        "slots": {"eyes": {"attachment": [[0, "eyes"], [1.9, "eyes_shut"], [2.02, "eyes"]]}}},
    # Turned by hand: the middle looks ahead.
    "animation": {
        "bones": {"body": {"rotate": [[0, -5], [0.5, 0], [1, 5]]},
                  "tip": {"translate": [[0, -10, 0], [0.5, 0, 0], [1, 10, 0]]},
                  "face": {"translate": [[0, -26, 0, "easeOut"], [0.5, 0, 0, "easeIn"], [1, 26, 0]],
                           "scale": [[0, 0.92, 1], [0.5, 1, 1], [1, 0.92, 1]]}}},
    "pressed": {
        "bones": {"body": {"scale": [[0, 1, 1, "easeOut"], [0.1, 1.14, 0.8]]}},
        "slots": {"eyes": {"attachment": [[0, "eyes_shut"]]}}},
    "released": {
        "bones": {"body": {"scale": [[0, 1.14, 0.8, "easeOut"], [0.12, 0.9, 1.12, "ease"], [0.26, 1.05, 0.95, "ease"], [0.4, 1, 1]]}},
        "slots": {"eyes": {"attachment": [[0, "eyes_shut"], [0.2, "eyes"]]}}},
    "happy": {
        "bones": {"body": {"scale": [[0, 1, 1, "ease"], [0.12, 1.12, 0.84, "easeOut"], [0.24, 0.92, 1.1, "ease"], [0.5, 1, 1, "easeIn"],
                                     [0.66, 1.12, 0.86, "easeOut"], [0.78, 0.94, 1.08, "ease"], [1, 1, 1, "easeIn"], [1.14, 1.08, 0.9, "ease"], [1.3, 1, 1]],
                           "translate": [[0.12, 0, 0, "easeOut"], [0.38, 0, -58, "easeIn"], [0.62, 0, 0], [0.68, 0, 0, "easeOut"],
                                         [0.9, 0, -36, "easeIn"], [1.1, 0, 0]],
                           "rotate": [[0.12, 0, "ease"], [0.38, -7, "ease"], [0.62, 0], [0.68, 0, "ease"], [0.9, 7, "ease"], [1.1, 0]]}},
        "slots": {"eyes": {"attachment": [[0, "eyes_shut"], [1.2, "eyes"]]},
                  "mouth": {"attachment": [[0, "mouth_open"], [1.2, "mouth"]]}}},
}


class Skeleton:
    """Collects the drawings and the description of one skeleton folder."""

    def __init__(self, folder, bones=BONES, scale=SCALE):
        self.folder, self.places, self.scale = folder, bones, scale
        self.slots = []
        self.bones = []
        for name, (parent, x, y) in bones.items():
            if parent is None:
                self.bones.append({"name": name, "scaleX": scale, "scaleY": scale})
            else:
                self.bones.append({"name": name, "parent": parent, "x": x - bones[parent][1], "y": y - bones[parent][2]})

    def part(self, name, bone, box, body, **more):
        """Writes a drawing and answers its attachment, in its place on the bone."""
        x, y, width, height = box
        write(self.folder / f"{name}.svg", width * self.scale, height * self.scale, f"{x} {y} {width} {height}", body)
        _, bone_x, bone_y = self.places[bone]
        return {"x": x + width / 2 - bone_x, "y": y + height / 2 - bone_y, "width": width, "height": height, **more}

    def slot(self, name, bone, **attachments):
        self.slots.append({"name": name, "bone": bone, "attachments": attachments})


def skeleton(number, c):
    folder = RSRC / "yolkmote" / str(number) / f"yolkmote-{number}-manually_spine.skeleton"
    s = Skeleton(folder)
    s.slot("shadow", "root", shadow=s.part("shadow", "root", (-154, 100, 308, 44),
                                           '<ellipse cx="0" cy="122" rx="150" ry="18" fill="$cocoa" opacity=".14"/>'))
    s.slot("white", "root", white=s.part("white", "root", (-150, 12, 300, 122), c.white))
    if c.back:
        s.slot("back", "root", back=s.part("back", "root", (-136, -124, 272, 232), c.back))
    yolk = (f'<path d="{BODY}" fill="{c.body}" stroke="$cocoa" stroke-width="7"/><path d="{SHADE}" fill="{c.shade}"/>{SHINE}\n{c.front}')
    s.slot("yolk", "body", yolk=s.part("yolk", "body", (-104, -116, 208, 234), yolk, type="mesh", columns=4, rows=5, bones=["body", "tip"]))
    s.slot("cheeks", "face", cheeks=s.part("cheeks", "face", (-76, 24, 152, 24), CHEEKS))
    eyes = (-48, -4, 96, 36)
    s.slot("eyes", "face", eyes=s.part("eyes", "face", eyes, EYES), eyes_shut=s.part("eyes_shut", "face", eyes, SHUT_EYES))
    animations = json.loads(json.dumps(ANIMATIONS))
    if c.mouth:
        mouth = (-20, 16, 40, 38)
        s.slot("mouth", "face", mouth=s.part("mouth", "face", mouth, c.mouth), mouth_open=s.part("mouth_open", "face", mouth, OPEN_MOUTH))
    else:
        del animations["happy"]["slots"]["mouth"]
    description = {"bones": s.bones, "slots": s.slots, "animations": animations}
    if number == 1:
        sprout(s, c, description)
    elif c.extra:
        s.slot("extra", c.extra_on, extra=s.part("extra", c.extra_on, c.extra_box, c.extra))
    (folder / "skeleton.json").write_text(dump(description) + "\n", encoding="utf-8")


def sprout(s, c, description):
    """The first creature's leaves lean towards a butterfly, which flies round its head when it is happy."""
    s.bones += [{"name": "stalk", "parent": "tip", "rotation": -90, "length": 14},
                {"name": "leaf", "parent": "stalk", "x": 14, "length": 18},
                {"name": "butterfly", "parent": "root", "x": 0, "y": -300}]
    leaves = s.part("leaves", "tip", c.extra_box, c.extra)
    cap = s.part("nightcap", "tip", (-70, -146, 150, 92),
                 f'<path d="M-62 -62 C-52 -96 -20 -118 10 -124 C46 -130 72 -112 66 -86 C58 -98 48 -98 40 -94 C50 -84 58 -74 62 -62Z" fill="$mint" {LINE}/>'
                 f'<rect x="-66" y="-74" width="132" height="17" rx="8" fill="$milk" {LINE}/><circle cx="66" cy="-82" r="12" fill="$milk" {LINE}/>')
    # From the top of the head onto the second leaf bone, which points up: its x axis runs upwards.
    for place in (leaves, cap):
        place["x"], place["y"], place["rotation"] = -place["y"] - 14, place["x"], 90
    s.slot("leaves", "leaf", leaves=leaves)
    wings = ('<path d="M0 0 C-8 -22 -34 -26 -34 -8 C-34 6 -14 8 0 0 C-12 8 -24 22 -12 24 C-4 24 0 12 0 0 C0 12 4 24 12 24 C24 22 12 8 0 0 '
             f'C14 8 34 6 34 -8 C34 -26 8 -22 0 0Z" fill="$plum" {LINE}/><path d="M0 -8V14" stroke="$cocoa" stroke-width="7"/>')
    write(s.folder / "butterfly.svg", 80, 60, "-40 -30 80 60", wings)
    s.slots.append({"name": "butterfly", "bone": "butterfly", "shows": None, "attachments": {"butterfly": {}}})
    s.slots.append({"name": "flight", "bone": "root", "attachments": {
        "flight": {"type": "path", "points": [210, -300, 100, -262, -60, -256, -150, -300, -40, -352, 90, -322, 40, -276, -200, -330]}}})
    description["skins"] = {"sleepy": {"leaves": {"leaves": {**cap, "drawing": "nightcap"}}}}
    description["ik"] = [{"name": "lean", "bones": ["stalk", "leaf"], "target": "butterfly", "mix": 0.3, "order": 1}]
    description["path"] = [{"name": "fly", "bones": ["butterfly"], "slot": "flight", "rotateMix": 0, "translateMix": 0, "order": 0}]
    happy = description["animations"]["happy"]
    happy["slots"]["butterfly"] = {"attachment": [[0, "butterfly"], [1.3, None]]}
    happy["bones"]["butterfly"] = {"scale": [[t / 10, 0.45 if t % 2 else 1, 1] for t in range(14)]}
    happy["path"] = {"fly": {"position": [[0, 0], [1.3, 1]], "mix": [[0, 0, 1]]}}


def dump(value, indent=0):
    """JSON with one line for whatever fits on it."""
    line = json.dumps(value, ensure_ascii=False)
    if len(line) + indent <= 140 or not isinstance(value, (dict, list)):
        return line
    pad = " " * (indent + 2)
    if isinstance(value, dict):
        return "{\n" + ",\n".join(f"{pad}{json.dumps(k)}: {dump(v, indent + 2)}" for k, v in value.items()) + "\n" + " " * indent + "}"
    return "[\n" + ",\n".join(pad + dump(v, indent + 2) for v in value) + "\n" + " " * indent + "]"


def draw(number):
    c = CREATURES[number]
    folder, name = RSRC / "yolkmote" / str(number), f"yolkmote-{number}-"
    whole = creature(c)
    shadow = '<ellipse cx="0" cy="122" rx="150" ry="18" fill="$cocoa" opacity=".14"/>\n'
    write(folder / f"{name}image.svg", 360, 320, "-160 -142 320 284", shadow + whole)
    write(folder / f"{name}icon.svg", 240, 240, "-148 -148 296 296", whole)
    write(folder / f"{name}icon_collection.svg", 140, 140, "-148 -148 296 296", whole)
    write(folder / f"{name}icon_ar.svg", 96, 96, "-148 -148 296 296", whole)
    skeleton(number, c)


if __name__ == "__main__":
    for n in [int(a) for a in sys.argv[1:]] or CREATURES:
        draw(n)
