#!/usr/bin/env python3
"""Draws the wall of every room from one plan, so that the home screen's buttons find their furniture in each.

usage: tools/draw_rooms.py

A wall is both pages of a home: the kitchen on the screen from x 30 to 670, the room from 700 to 1340. Its two
windows are holes, behind which the screen puts sky, weather and hills.
"""
from pathlib import Path
from string import Template

ROOMS = Path(__file__).resolve().parent.parent / "content" / "rsrc" / "room"

COLOURS = {
    "cocoa": "#4A3328", "milk": "#FFFDF6", "cream": "#FFF6E3", "butter": "#FFC93C", "shine": "#FFF1B8",
    "tomato": "#F2684A", "leaf": "#7CC26B", "leafDark": "#5C9C50", "mint": "#8FD6D2", "plum": "#9B7BB8",
    "steel": "#DCD5C8", "iron": "#7D6A5E",
}

PETAL = "M0 0 C-9 -6 -9 -17 -3 -20 L0 -16 L3 -20 C9 -17 9 -6 0 0Z"
BLOSSOM = "".join(f'<path d="{PETAL}" transform="rotate({72 * i})"/>' for i in range(5))
STAR = '<path d="M0 -13 L4 -4 L13 -4 L6 3 L8 12 L0 7 L-8 12 L-6 3 L-13 -4 L-4 -4Z"/>'
FISH = '<path d="M-18 0 Q-4 -16 12 -3 L20 -10 V10 L12 3 Q-4 16 -18 0Z"/>'
EGG = '<path d="M0 -15 C10 -15 14 2 12 7 C9 17 -9 17 -12 7 C-14 2 -10 -15 0 -15Z"/>'


def scattered(shape):
    return f'<g fill="$paperMark"><g transform="translate(25 25)">{shape}</g><g transform="translate(75 75)">{shape}</g></g>'


# `paper` is one tile of 100 by 100; `charm` hangs on the garland and marks the rug.
THEMES = {
    1: dict(wall="#FCE7C3", paperMark="#F8DCAE", line="#A9784E", panel="#FFF6E3", panelLine="#EFD9B4", floor="#E9B77C",
            floorLine="#D9A163", wood="#C98B52", cloth="#F58A6F", clothDark="#E86B4F", rug="#F2795B", rugMark="#FFD7B0",
            cabinet="#A8DDD6", cabinetDark="#86C7C0", tile="#FFFDF6", tileMark="#FBE3A6", charm=EGG,
            paper='<path d="M0 0h25v100H0zM50 0h25v100H50z" fill="$paperMark"/>'),
    2: dict(wall="#D5F0EC", paperMark="#BFE6E1", line="#5E9A96", panel="#FFFDF6", panelLine="#D9EBE6", floor="#F3E4C8",
            floorLine="#E4D0AB", wood="#E2BE8A", cloth="#8CC8EA", clothDark="#6AAFD8", rug="#FFD566", rugMark="#FFFDF6",
            cabinet="#FFDD85", cabinetDark="#F2C55C", tile="#FFFDF6", tileMark="#B5DFF0", charm=FISH,
            paper=scattered(FISH)),
    3: dict(wall="#B7A3D3", paperMark="#CDBDE3", line="#64508A", panel="#8F7AB5", panelLine="#7D68A6", floor="#B98A66",
            floorLine="#A67755", wood="#8E6446", cloth="#FFD566", clothDark="#F0B93F", rug="#8FD6D2", rugMark="#FFFDF6",
            cabinet="#7F8FC9", cabinetDark="#6977B3", tile="#EDE6F6", tileMark="#CDBDE3", charm=STAR,
            paper=scattered(STAR)),
    4: dict(wall="#FFE6E6", paperMark="#FBCFD4", line="#B9787C", panel="#FFF8F0", panelLine="#F5DCD5", floor="#D5DC9E",
            floorLine="#BFC985", wood="#B9794F", cloth="#F7A8B0", clothDark="#EC8896", rug="#F59AA8", rugMark="#FFFDF6",
            cabinet="#E8B98A", cabinetDark="#D6A16E", tile="#FFFDF6", tileMark="#FBCFD4", charm=BLOSSOM,
            paper=scattered(BLOSSOM)),
}

WIDTH, HEIGHT, KITCHEN, ROOM, POST = 1400, 1136, 30, 700, 685
KITCHEN_WINDOW, ROOM_WINDOW = (KITCHEN + 44, 156, 220, 128), (ROOM + 156, 214, 328, 270)


def rect(x, y, width, height, fill, radius=0, more=""):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="{fill}" {more}/>'


def at(x, y, *shapes, scale=1):
    return f'<g transform="translate({x} {y}) scale({scale})">{"".join(shapes)}</g>'


def lined(*shapes):
    return f'<g stroke="$line" stroke-width="4">{"".join(shapes)}</g>'


def strokes(path, colour, width):
    return f'<path d="{path}" fill="none" stroke="{colour}" stroke-width="{width}"/>'


def window(x, y, width, height):
    bars = f"M{x + width / 2} {y}v{height}" + (f"M{x} {y + height * .46}h{width}" if height > 200 else "")
    return (strokes(f"M{x + 24} {y + 70}l44 -44M{x + 30} {y + 92}l22 -22", "#FFFFFF66", 7) + strokes(bars, "$milk", 10)
            + rect(x, y, width, height, "none", 26, 'stroke="$line" stroke-width="22"')
            + rect(x, y, width, height, "none", 26, 'stroke="$milk" stroke-width="14"')
            + lined(rect(x - 24, y + height - 2, width + 48, 22, "$milk", 11)))


def curtain():
    return (lined('<path d="M0 0 H78 C76 80 54 150 20 196 C34 226 42 262 44 296 Q20 308 -6 298 C-2 260 0 226 -2 196Z" '
                  'fill="$cloth"/>')
            + strokes("M24 14 C24 80 18 140 8 184M52 14 C50 80 34 140 16 184M14 214 Q22 250 20 288", "$clothDark", 5)
            + lined(rect(-9, 188, 38, 16, "$shine", 8)))


def valance(x, y, width, count):
    step = width / count
    return lined(f'<path d="M{x} {y}h{width}v22' + f"q{-step / 2} 30 {-step} 0" * count + 'z" fill="$cloth"/>',
                 rect(x - 14, y - 8, width + 28, 13, "$wood", 6))


def shelf(x, y, width):
    bracket = '<path d="M0 0h14v8q0 16 -14 26z" fill="$wood"/>'
    return (rect(x + 6, y + 12, width - 12, 14, "$cocoa", 7, 'opacity=".08"')
            + lined(at(x + 18, y + 12, bracket), at(x + width - 32, y + 12, bracket), rect(x, y, width, 16, "$wood", 8)))


def jar(fill, lid, height=44):
    return (lined(rect(-17, -height, 34, height, fill, 10), rect(-19, -height - 11, 38, 13, lid, 5))
            + rect(-9, -height + 13, 18, 16, "$milk", 5))


def plant():
    leaf = "M0 0 C-26 -30 -24 -84 0 -112 C24 -84 26 -30 0 0Z"
    leaves = "".join(f'<g transform="translate(0 -52) rotate({turn}) scale({size})"><path d="{leaf}" fill="{fill}"/>'
                     f'<path d="M0 -8V-84" fill="none" stroke-width="3"/></g>'
                     for turn, size, fill in ((-48, .8, "$leaf"), (46, .8, "$leaf"), (-22, 1.05, "#98D286"),
                                              (18, 1.15, "$leaf")))
    return (f'<g stroke="$leafDark" stroke-width="4">{leaves}</g>'
            + lined('<path d="M-32 -48H32L24 0H-24Z" fill="$cloth"/>', rect(-38, -62, 76, 18, "$cloth", 8)))


def garland(x, y, width, count):
    charms = ""
    for i in range(count):
        t = (i + .5) / count
        fill = ("$butter", "$milk", "$cloth", "$mint")[i % 4]
        charms += at(x + width * t, round(y + 140 * t * (1 - t) + 14), f'<g fill="{fill}" stroke="$line" stroke-width="3">$charm</g>')
    return strokes(f"M{x} {y}q{width / 2} 70 {width} 0", "$line", 3) + charms


def clock():
    white = "M-40 -6 C-50 -36 -16 -52 2 -42 C24 -56 54 -30 42 -8 C58 16 34 48 10 40 C-12 56 -54 30 -40 -6Z"
    return (lined(f'<path d="{white}" fill="$milk"/>', '<circle r="25" fill="$butter"/>')
            + strokes("M0 -15V0L11 7", "$line", 5))


def floor(left, right, top):
    rows = [top + step for step in (52, 116, 192, 280, 380)]
    joints = "".join(f"M{x} {y0}V{y1}" for i, (y0, y1) in enumerate(zip([top] + rows, rows))
                     for x in range(left + 70 + i % 2 * 120 + i * 14, right, 240))
    return (rect(left, top, right - left, HEIGHT - top, "$floor")
            + strokes("".join(f"M{left} {y}H{right}" for y in rows) + joints, "$floorLine", 4)
            + rect(left, top, right - left, 14, "$cocoa", 0, 'opacity=".08"'))


def room():
    x, y, width, height = ROOM_WINDOW
    panels = "".join(rect(left, 576, 84, 74, "none", 10, 'stroke="$panelLine" stroke-width="5"')
                     for left in range(POST + 28, WIDTH, 106))
    rug = (lined('<ellipse rx="252" ry="66" fill="$rug"/>')
           + '<ellipse rx="226" ry="52" fill="none" stroke="$rugMark" stroke-width="6" stroke-dasharray="3 17"/>')
    return (rect(POST, 548, WIDTH - POST, 140, "$panel") + panels
            + lined(rect(POST, 538, WIDTH, 16, "$wood"), rect(POST, 670, WIDTH, 20, "$wood"))
            + floor(POST, WIDTH, 692)
            + garland(POST, 96, 358, 7) + garland(POST + 358, 96, 358, 7)
            + window(*ROOM_WINDOW) + at(x - 26, y - 8, curtain())
            + f'<g transform="translate({x + width + 26} {y - 8}) scale(-1 1)">{curtain()}</g>'
            + valance(x - 30, y - 20, width + 60, 8)
            + at(ROOM + 580, 738, '<ellipse rx="46" ry="9" fill="$cocoa" opacity=".1"/>', plant())
            + at(ROOM + 320, 776, rug))


def burner():
    return lined(rect(-62, -12, 124, 14, "$iron", 7)) + strokes("M-48 -12v-7M48 -12v-7", "$iron", 8)


def cabinet(x, width):
    return (lined(rect(x, 812, width, 78, "$cabinet", 12)) + rect(x + 12, 824, width - 24, 54, "$cabinetDark", 8)
            + lined(rect(x + width / 2 - 26, 843, 52, 14, "$milk", 7)))


def kitchen():
    x, y, width, _ = KITCHEN_WINDOW
    knobs = "".join(at(KITCHEN + left, 776, lined('<circle r="13" fill="$milk"/>'), strokes("M0 -8V0", "$line", 4))
                    for left in (270, 320, 370, 475, 525, 575))
    return (rect(0, 500, POST, 230, "url(#tiles)") + strokes(f"M0 500H{POST}", "$line", 4)
            + floor(0, POST, 900)
            + garland(316, 84, 368, 7)
            + window(*KITCHEN_WINDOW) + valance(x - 14, y - 18, width + 28, 6)
            + at(x + 30, 282, jar("$tomato", "$milk", 34), scale=.9) + at(x + 186, 282, plant(), scale=.42)
            + at(KITCHEN + 362, 216, clock())
            + shelf(KITCHEN + 464, 296, 164) + shelf(KITCHEN + 6, 480, 628)
            + lined(rect(-10, 740, POST + 10, 166, "$cabinet"), rect(KITCHEN + 224, 746, 400, 58, "$steel", 12),
                    rect(KITCHEN + 16, 746, 198, 58, "$cabinetDark", 12), rect(KITCHEN + 89, 768, 52, 14, "$milk", 7))
            + knobs + "".join(cabinet(KITCHEN + left, 196) for left in (17, 223, 429))
            + at(KITCHEN + 320, 716, burner()) + at(KITCHEN + 525, 716, burner())
            + lined(rect(-10, 714, POST + 10, 26, "$wood"), rect(-10, 896, POST + 10, 14, "$wood"))
            + strokes(f"M0 721H{POST}", "#FFFFFF44", 4)
            + at(KITCHEN + 280, 956, lined(rect(-170, -26, 340, 52, "$rug", 26)),
                 rect(-156, -15, 312, 30, "none", 15, 'stroke="$rugMark" stroke-width="5" stroke-dasharray="3 14"')))


def wall(theme):
    holes = "".join(rect(*place, "#000", 26) for place in (KITCHEN_WINDOW, ROOM_WINDOW))
    tiles = rect(0, 0, 108, 108, "$tile") + '<path d="M0 0h54v54H0zM54 54h54v54H54z" fill="$tileMark" opacity=".6"/>'
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}" width="{WIDTH}" height="{HEIGHT}" '
           'stroke-linejoin="round" stroke-linecap="round">\n'
           f'<pattern id="paper" width="100" height="100" patternUnits="userSpaceOnUse">{rect(0, 0, 100, 100, "$wall")}$paper</pattern>\n'
           f'<pattern id="tiles" y="500" width="108" height="108" patternUnits="userSpaceOnUse">{tiles}</pattern>\n'
           f'<mask id="windows">{rect(0, 0, WIDTH, HEIGHT, "#fff")}{holes}</mask>\n'
           + rect(0, 0, WIDTH, HEIGHT, "url(#paper)", 0, 'mask="url(#windows)"') + f"\n{kitchen()}\n{room()}\n"
           + lined(rect(POST - 13, -10, 26, HEIGHT + 20, "$wood")) + "\n</svg>\n")
    # Twice: a theme's paper names its colours.
    for _ in range(2):
        svg = Template(svg).substitute(COLOURS | theme)
    return svg


for number, theme in THEMES.items():
    (ROOMS / str(number)).mkdir(parents=True, exist_ok=True)
    (ROOMS / str(number) / f"room-{number}-bg.svg").write_text(wall(theme))
