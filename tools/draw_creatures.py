#!/usr/bin/env python3
"""Draws every creature's pictures from one table, so that all of them keep the same body and eyes.

usage: tools/draw_creatures.py [NUMBER...]      (all creatures without an argument)

For creature N it writes below content/rsrc/yolkmote/N/: the placed creature's picture (image), the large
icon, the collection icon, the small palette icon, and what content/master/creatures.json asks for besides: the
skeleton, and the pictures of the recipe book's happening button. A creature is a yolk on its egg white;
`back` is drawn behind the yolk, `front` on it, `marks` on the face under the eyes, `extra` over everything. The
yolk spans x -92..92, y -84..112; the eyes sit at x -34 and 34, y 14; nothing leaves x -144..144, y -140..138.
"""
import json
import re
import sys
from dataclasses import dataclass
from pathlib import Path

CONTENT = Path(__file__).resolve().parent.parent / "content"
RSRC = CONTENT / "rsrc"
MASTER = json.loads((CONTENT / "master" / "creatures.json").read_text(encoding="utf-8"))["yolkmoteMap"]
HAPPENING = 1  # a cookingResultType

COLOURS = {
    "cocoa": "#4A3328", "milk": "#FFFDF6", "cream": "#FFF6E3", "butter": "#FFC93C", "yolk": "#FFAE33",
    "shine": "#FFF1B8", "orange": "#FF9F43", "tomato": "#F2684A", "tomatoDark": "#B9472E", "leaf": "#7CC26B",
    "leafDark": "#5C9C50", "mint": "#8FD6D2", "mintDark": "#4FA7A2", "plum": "#9B7BB8", "blush": "#FF8A5C",
    "toast": "#E9B77C", "crust": "#B9773A", "nori": "#3F5A48", "soy": "#7A4A2C", "pink": "#F7A8B0",
    "ice": "#DDF3F6", "steel": "#D5E3E6", "coal": "#6B5A52", "night": "#565A86",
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
SHADOW = '<ellipse cx="0" cy="122" rx="150" ry="18" fill="$cocoa" opacity=".14"/>'
LINE = 'stroke="$cocoa" stroke-width="6"'


def shape(path, fill):
    return f'<path d="{path}" fill="{fill}" {LINE}/>'


def patch(path, fill):
    return f'<path d="{path}" fill="{fill}"/>'


def line(path, colour="$cocoa", width=6):
    return f'<path d="{path}" fill="none" stroke="{colour}" stroke-width="{width}"/>'


def cord(path, colour, width):
    """A thick line with an outline."""
    return line(path, width=width + 11) + line(path, colour, width)


def ball(x, y, radius, fill):
    return f'<circle cx="{x}" cy="{y}" r="{radius}" fill="{fill}" {LINE}/>'


def dots(fill, radius, *places):
    return "".join(f'<circle cx="{x}" cy="{y}" r="{radius}" fill="{fill}"/>' for x, y in places)


def star(x, y, size, fill="$butter"):
    return (f'<path transform="translate({x} {y}) scale({size / 20:g})" d="M0 -20L6 -7L20 -5L10 5L12 19L0 12L-12 19L-10 5L-20 -5L-6 -7Z" '
            f'fill="{fill}" stroke="$cocoa" stroke-width="{90 / size:.1f}"/>')


def pair(drawing):
    """The drawing and its mirror image."""
    return f'{drawing}<g transform="scale(-1 1)">{drawing}</g>'


def turned(degrees, x, y, drawing):
    return f'<g transform="translate({x} {y}) rotate({degrees})">{drawing}</g>'


@dataclass
class Creature:
    name: str
    back: str = ""
    back_on: str = "body"  # the bone that carries it: body, or root for what stays where it is
    front: str = ""
    marks: str = ""
    extra: str = ""
    extra_box: tuple = (-60, -140, 120, 80)  # x, y, width, height of what `extra` covers
    extra_on: str = "tip"  # the bone that carries it: tip (top of the head), face, body or root
    white: str = WHITE
    body: str = "$butter"
    shade: str = "$yolk"
    mouth: str = MOUTH


GRIN = '<path d="M-15 28 H15 Q14 48 0 48 Q-14 48 -15 28Z" fill="$tomato" stroke="$cocoa" stroke-width="5"/>'
SMALL_O = '<ellipse cy="37" rx="7" ry="9" fill="$tomatoDark" stroke="$cocoa" stroke-width="5"/>'
WOBBLY = line("M-15 37 q5 -8 10 0 t10 0 t10 0", width=5)
LETTUCE = ("M-134 96 C-146 72 -120 56 -102 66 H102 C120 56 146 72 134 96 C140 116 112 124 98 116 C86 132 58 130 48 122 "
           "C30 134 -30 134 -48 122 C-58 130 -86 132 -98 116 C-112 124 -140 116 -134 96Z")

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
    6: Creature("sunny side up", mouth=GRIN,
                back="".join(turned(a, 0, 2, cord("M0 -108V-124", "$orange", 15)) for a in (-56, -28, 0, 28, 56))
                     + pair(cord("M112 -6L128 -10", "$orange", 15))),
    7: Creature("hot spring egg", back_on="root",
                 back='<g fill="none" stroke="#FFFFFF" stroke-width="10" opacity=".9"><path d="M-84 -60 C-100 -76 -70 -88 -86 -108"/>'
                                       '<path d="M86 -56 C70 -72 100 -86 84 -106"/></g>',
                extra=f'<rect x="-46" y="-108" width="92" height="32" rx="13" fill="$mint" {LINE}/><path d="M-44 -92H44" stroke="$milk" stroke-width="7"/>',
                extra_box=(-52, -114, 104, 44)),
    8: Creature("ramen egg", body="#E8A653", shade="#CF8136",
                extra=f'<g transform="translate(40 -72) rotate(14)"><path d="M0 -34 L10 -28 L22 -28 L26 -17 L35 -9 L31 3 L33 15 L22 21 L15 31 L3 29 L-9 33 '
                     f'L-17 24 L-29 20 L-29 8 L-35 -3 L-28 -13 L-26 -25 L-14 -27Z" fill="$milk" {LINE}/>'
                     f'<path d="M2 2 C6 -6 -8 -10 -12 0 C-16 14 8 20 16 8 C24 -8 8 -20 -4 -18" fill="none" stroke="$tomato" stroke-width="6.5"/></g>',
                extra_box=(-2, -114, 84, 84)),
    9: Creature("egg sandwich", back_on="root",
                 back=f'<path d="M-118 100 L-118 -50 C-140 -70 -120 -108 -84 -104 L84 -104 C120 -108 140 -70 118 -50 L118 100Z" fill="$toast" stroke="$cocoa" stroke-width="7"/>'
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
    13: Creature("egg sushi", white=f'<path d="M-128 94 C-134 66 -104 58 -92 62 L92 62 C112 58 134 70 128 94 C130 118 104 122 92 122 L-92 122 '
                                   f'C-110 122 -130 118 -128 94Z" fill="$milk" stroke="$cocoa" stroke-width="7"/>'
                                   f'<path d="M-112 88l10 8M-116 104l12 -4M106 86l10 10M112 108l-12 -6M98 104l-4 8M-96 110l8 -6" stroke="#D8CBB6" stroke-width="5"/>',
                front=f'<path d="M-94 44 C-60 58 60 58 94 44 L90 92 C50 112 -50 112 -90 92Z" fill="$nori" {LINE}/>'
                      f'<path d="M-78 66 C-50 76 -20 78 0 78" fill="none" stroke="#5F7F68" stroke-width="6"/>',
                mouth='<path d="M-11 24 Q0 36 11 24" fill="none" stroke="$cocoa" stroke-width="6"/>'),
    14: Creature("egg on fire", back_on="root", white=WHITE.replace("$milk", "$coal"), mouth=WOBBLY,
                 marks=line("M-68 0l14 -6M-66 10l8 -4M50 56l18 -5", "$coal", 5),
                 front=shape("M-64 -52 C-48 -74 -26 -85 0 -85 C26 -85 48 -74 64 -52 L44 -42 L28 -54 L8 -40 L-12 -54 L-34 -40Z", "$coal"),
                 back=dots("#D8CBB6", 15, (-108, -24), (-120, -46), (-100, -52)) + dots("#D8CBB6", 11, (110, -62), (122, -76)),
                 extra=shape("M0 -72 C-40 -72 -42 -100 -26 -120 C-22 -110 -16 -108 -12 -110 C-12 -122 -4 -132 8 -137 C8 -120 36 -116 34 -94 C32 -80 20 -72 0 -72Z", "$tomato")
                       + patch("M0 -79 C-18 -80 -16 -94 2 -108 C6 -98 22 -82 0 -79Z", "$butter"),
                 extra_box=(-41, -142, 81, 75)),
    15: Creature("egg that burst in the oven",
                 back=shape("M-100 70 L-140 30 L-108 12 L-138 -44 L-92 -44 L-100 -104 L-52 -84 L-30 -134 L2 -100 L40 -134 L56 -84 L106 -102 "
                            "L94 -44 L140 -40 L108 10 L140 34 L100 70Z", "$tomato")
                      + patch("M-90 40 L-108 -26 L-74 -30 L-76 -76 L-40 -66 L-24 -104 L2 -80 L32 -104 L44 -66 L80 -76 L76 -30 L110 -24 L90 40Z", "$shine"),
                 front=turned(-24, 36, -44, '<rect x="-28" y="-10" width="56" height="20" rx="9" fill="$milk" stroke="$cocoa" stroke-width="5"/>'
                                            + line("M-8 -8V8M8 -8V8", "$toast", 4)),
                 mouth=SMALL_O),
    16: Creature("child lost at the festival", marks=f'<path d="M-44 30 C-54 46 -50 54 -43 54 C-36 54 -34 44 -44 30Z" fill="$mint" stroke="$cocoa" stroke-width="4"/>',
                 mouth=WOBBLY,
                 extra=turned(20, 42, -64, shape("M-44 -14 L-42 -60 L-14 -36 H14 L42 -60 L44 -14 C48 14 20 34 0 42 C-20 34 -48 14 -44 -14Z", "$milk")
                              + pair(patch("M-36 -46 L-22 -34 L-36 -26Z", "$tomato") + line("M-30 -4Q-20 -12 -10 0", width=5) + line("M-34 12l14 4", "$tomato", 5))
                              + dots("$cocoa", 6, (0, 28)) + patch("M0 -28q8 10 0 18q-8 -8 0 -18", "$tomato")),
                 extra_box=(-4, -140, 111, 121)),
    17: Creature("golden egg", back_on="root",
                 back='<g fill="$butter" stroke="$cocoa" stroke-width="5"><path d="M-118 -44l7 15 16 3 -12 11 3 16 -14 -8 -14 8 3 -16 -12 -11 16 -3Z"/>'
                                    '<path d="M112 -74l6 12 13 2 -9 9 2 13 -12 -6 -12 6 2 -13 -9 -9 13 -2Z"/></g>',
                 extra=f'<path d="M-44 -70 L-52 -118 L-24 -98 L0 -128 L24 -98 L52 -118 L44 -70 C20 -62 -20 -62 -44 -70Z" fill="$plum" {LINE}/>'
                      f'<circle cy="-86" r="7" fill="$shine"/>', body="#FFDA4F", shade="#F5A91C",
                extra_box=(-60, -136, 120, 76)),
    18: Creature("pancake",
                 white="".join(f'<rect x="{-w}" y="{y}" width="{2 * w}" height="32" rx="16" fill="$toast" {LINE}/>' + line(f"M{18 - w} {y + 19}H{w - 18}", "$cream", 7)
                               for y, w in ((98, 136), (72, 130), (46, 122))),
                 front=shape("M-74 -40 C-58 -68 -32 -86 0 -86 C32 -86 58 -68 74 -40 C80 -14 62 -6 56 -26 C50 -44 30 -44 22 -34 C10 -22 -4 -28 -10 -38 "
                             "C-20 -50 -40 -46 -46 -30 C-52 -10 -80 -14 -74 -40Z", "#DB8A2E"),
                 extra=turned(-10, 0, -92, f'<rect x="-32" y="-20" width="64" height="36" rx="9" fill="$shine" {LINE}/>' + line("M-20 -8H4", "#fff")),
                 extra_box=(-39, -121, 77, 54)),
    19: Creature("octopus ball", body="#F2A65A", shade="#DE8840",
                 white="".join(cord(arm, "$tomato", 20) for arm in ("M-60 96 C-110 122 -136 96 -122 66", "M60 96 C110 122 136 96 122 66",
                                                                   "M-30 100 C-36 120 -56 122 -70 118", "M30 100 C36 120 56 122 70 118")),
                 mouth=f'<ellipse cy="36" rx="14" ry="12" fill="$tomato" stroke="$cocoa" stroke-width="5"/><circle cy="36" r="4.5" fill="$cocoa"/>',
                 front=cord("M-76 -32 Q0 -56 76 -32", "$milk", 15) + line("M-56 -44l6 12M-30 -49l6 12M-3 -51l6 12M24 -49l6 12M50 -45l6 12", "$mintDark", 5),
                 extra=cord("M-14 -82L-34 -130", "$toast", 5) + shape("M72 -38 L84 -78 L104 -64Z", "$milk") + shape("M74 -34 L116 -46 L112 -22Z", "$milk")
                       + ball(75, -36, 9, "$milk"),
                 extra_box=(-44, -140, 165, 123)),
    20: Creature("hard-boiled detective", body="#FFE28A", shade="#F5C85A", mouth=line("M-10 36 Q6 38 14 30"),
                 front=pair(shape("M0 104 L-36 62 L-98 36 L-92 88 C-70 106 -30 112 0 112Z", "#C9A57A")),
                 extra=turned(-7, 0, -42, shape("M-62 -6 L-52 -70 Q-30 -84 0 -68 Q30 -84 52 -70 L62 -6Z", "$coal")
                              + shape("M-62 -6 L-58 -30 H58 L62 -6Z", "$tomato")
                              + shape("M-116 -2 C-70 -16 70 -16 116 -2 C90 26 -90 26 -116 -2Z", "$coal")),
                 extra_box=(-121, -127, 241, 113)),
    21: Creature("chick", body="#FFE066", shade="#FFC93C",
                 back=pair(shape("M-84 30 C-110 -4 -132 -10 -138 -2 C-140 8 -130 12 -128 14 C-138 22 -130 34 -120 34 C-122 48 -100 58 -84 56Z", "#FFE066")),
                 white="", mouth=f'<path d="M-16 30 L0 20 L16 30 L0 44Z" fill="$orange" stroke="$cocoa" stroke-width="5"/>',
                 front=shape("M-99 52 L-76 72 L-52 54 L-26 76 L0 58 L26 76 L52 54 L76 72 L99 52 C102 98 60 115 0 115 C-60 115 -102 98 -99 52Z", "$milk"),
                 extra=shape("M-16 -80 C-42 -96 -32 -120 -14 -108 C-14 -134 16 -134 14 -108 C34 -120 42 -96 16 -80Z", "$tomato"),
                 extra_box=(-37, -133, 75, 58)),
    22: Creature("strawberry cake", body="#FFD9C7", shade="#F9B8A8",
                 front=shape("M-76 -34 C-88 -56 -66 -72 -52 -68 C-46 -92 -16 -94 0 -86 C16 -94 46 -92 52 -68 C66 -72 88 -56 76 -34 C68 -20 50 -22 44 -32 "
                             "C34 -18 8 -18 0 -32 C-8 -18 -34 -18 -44 -32 C-50 -22 -68 -20 -76 -34Z", "$milk")
                       + line("M-86 76 Q0 104 86 76", "$milk", 13) + dots("$tomato", 7, (-56, 84), (0, 90), (56, 84)),
                 extra=shape("M0 -136 C22 -132 42 -96 36 -76 C30 -58 -30 -58 -36 -76 C-42 -96 -22 -132 0 -136Z", "$tomato")
                       + dots("$shine", 3.5, (0, -116), (-14, -100), (14, -100), (0, -86), (-22, -80), (22, -80)),
                 extra_box=(-43, -141, 86, 84)),
    23: Creature("honey bee",
                 back=pair(shape("M-70 -10 C-84 -84 -142 -84 -140 -44 C-138 -20 -116 -8 -100 -4 C-134 4 -128 44 -84 30Z", "$ice") + line("M-122 -48l22 22", "$mint")),
                 front=shape("M-92 52 Q0 76 92 52 L92 72 Q0 96 -92 72Z", "$soy") + shape("M-70 -44 Q0 -62 70 -44 L80 -24 Q0 -42 -80 -24Z", "$soy"),
                 extra=pair(line("M-20 -80 C-22 -100 -30 -112 -44 -118") + ball(-48, -120, 12, "$orange")),
                 extra_box=(-65, -137, 130, 62)),
    24: Creature("moon-viewing noodles",
                 white=cord("M-124 84 C-136 120 -60 122 0 120 C60 122 136 120 124 84 C116 60 90 60 70 64 H-70 C-90 60 -116 60 -124 84", "$milk", 13)
                       + cord("M-104 88 C-100 106 100 106 104 88", "$milk", 13),
                 back=pair(turned(-16, -36, -62, shape("M-20 10 C-34 -40 -22 -76 0 -76 C22 -76 34 -40 20 10Z", "$milk")
                                  + patch("M-8 0 C-16 -34 -10 -58 0 -58 C10 -58 16 -34 8 0Z", "$pink"))) + star(112, -40, 19) + star(-116, -14, 13),
                 body="#FFE9A0", shade="#FFD766", mouth=line("M-15 30 Q-8 42 0 30 Q8 42 15 30", width=5)),
    25: Creature("panda rice ball", body="$milk", shade="#EFE3CF", white=shape(LETTUCE, "$leaf"),
                 back=pair(ball(-62, -64, 30, "$nori")),
                 front=shape("M-34 72 H34 V108 Q0 115 -34 108Z", "$nori"),
                 marks=pair(turned(24, -37, 15, '<ellipse rx="22" ry="28" fill="#5F7F68"/>') + '<ellipse cx="-34" cy="14" rx="11.5" ry="15.5" fill="$milk"/>')),
    26: Creature("avocado", back_on="root", white="",
                 back=shape("M0 -134 C46 -134 60 -92 84 -58 C112 -20 132 16 130 60 C128 112 70 132 0 132 C-70 132 -128 112 -130 60 "
                            "C-132 16 -112 -20 -84 -58 C-60 -92 -46 -134 0 -134Z", "$leafDark")
                      + patch("M0 -119 C36 -119 48 -82 72 -49 C98 -13 117 20 115 60 C113 102 64 120 0 120 C-64 120 -113 102 -115 60 "
                              "C-117 20 -98 -13 -72 -49 C-48 -82 -36 -119 0 -119Z", "#D9EBA0")),
    27: Creature("frozen egg", body="#FFE9A0", shade="#FFD766", white=WHITE.replace("$milk", "$ice"), mouth=WOBBLY,
                 back='<rect x="-112" y="-106" width="224" height="228" rx="34" fill="#B5E4EE" stroke="$cocoa" stroke-width="7"/>',
                 extra=line("M-92 -40V-66Q-92 -86 -72 -86H-56M-92 -18V-14M56 84L92 48M76 90L94 72", "#fff", 10)
                       + shape("M-20 -106 C-10 -128 30 -130 50 -120 C80 -132 124 -116 114 -78 C104 -62 90 -70 86 -80 C76 -56 58 -62 56 -82 "
                               "C40 -74 26 -80 22 -90 C4 -82 -22 -88 -20 -106Z", "#fff")),
    28: Creature("eggs Benedict",
                 white=f'<rect x="-124" y="84" width="248" height="44" rx="22" fill="$toast" {LINE}/>' + turned(0, 0, -16, shape(LETTUCE, "$pink")),
                 marks='<circle cx="34" cy="14" r="24" fill="#fff" fill-opacity=".55" stroke="$cocoa" stroke-width="5"/>' + line("M56 24 Q72 34 70 48", width=3.5),
                 front=pair(shape("M0 80 L-34 62 V98Z", "$plum")) + ball(0, 80, 8, "$plum"),
                 extra=turned(-10, -10, -70, shape("M-38 0 L-44 -58 H44 L38 0Z", "$night") + shape("M-38 0 L-40 -20 H40 L38 0Z", "$plum")
                              + f'<rect x="-66" y="-4" width="132" height="17" rx="8" fill="$night" {LINE}/>'),
                 extra_box=(-80, -140, 141, 98)),
    29: Creature("croque madame", back_on="root", white=f'<rect x="-130" y="78" width="260" height="48" rx="16" fill="$crust" {LINE}/>' + line("M-114 110H114", "$toast", 9),
                 back=turned(22, 84, -6, f'<rect x="-19" y="-104" width="38" height="190" rx="19" fill="$toast" {LINE}/>' + line("M-7 -70l14 -9M-7 -40l14 -9M-7 -10l14 -9", "$crust")),
                 marks=pair(line("M-42 6l-9 -6M-38 1l-5 -9", width=4)),
                 front=line("M-88 62Q0 88 88 62M-80 86Q0 108 80 86", "$night", 9),
                 extra=turned(-16, -16, -66, line("M0 -36V-52", width=9) + shape("M-82 4 C-92 -44 84 -56 86 -4 C86 16 50 14 0 14 C-40 16 -78 24 -82 4Z", "$tomato")
                              + line("M-56 -10Q-40 -24 -16 -26", "#F79880", 8)),
                 extra_box=(-101, -123, 173, 97)),
    30: Creature("ninja", body="$night", shade="#45486E", mouth="",
                 back=shape("M70 -40 C96 -70 116 -74 138 -66 C126 -52 112 -44 96 -42 C116 -38 128 -26 134 -10 C110 -10 90 -18 74 -30Z", "$tomato")
                      + turned(20, -114, -70, shape("M0 -26L8 -8L26 0L8 8L0 26L-8 8L-26 0L-8 -8Z", "$steel")),
                 front=shape("M-72 -42 Q0 -62 72 -42 L82 -20 Q0 -40 -82 -20Z", "$tomato") + line("M-40 72L20 104M40 72L0 92", "#8589B5"),
                 marks=f'<rect x="-76" y="-12" width="152" height="60" rx="30" fill="$butter" {LINE}/>'),
    31: Creature("crêpe in a sulk", back_on="root", mouth=line("M-11 38 Q0 27 11 38"), marks=pair(line("M-48 -8L-24 -2", width=5)),
                 back=shape("M-128 104 C-132 0 -84 -104 -10 -128 C10 -134 24 -130 30 -118 C96 -84 132 10 128 104Z", "#F6D7A0")
                      + dots("$toast", 8, (-92, -20), (-30, -102), (62, -76), (106, 10), (-110, 40)),
                 extra=shape("M130 36 C90 70 30 80 -60 126 H104 Q134 124 130 36Z", "#F6D7A0") + shape("M-130 36 C-90 70 -10 76 70 126 H-104 Q-134 124 -130 36Z", "#FBE4B8")
                       + dots("$toast", 8, (-100, 92), (-56, 104), (-14, 112), (100, 96)), extra_on="root", white="",
                 extra_box=(-136, 31, 272, 100)),
    32: Creature("dinosaur egg",
                 back=shape("M70 96 C110 104 140 70 138 20 C124 46 106 52 84 48Z", "$leaf")
                      + "".join(turned(a, 0, -4, shape("M-19 -94 L0 -130 L19 -94Z", "$tomato")) for a in (-56, -28, 0, 28, 56)),
                 front=shape("M-96 20 C-104 -56 -60 -106 0 -106 C60 -106 104 -56 96 20 L80 -14 Q0 -46 -80 -14Z", "$leaf")
                       + "".join(turned(a, x, y, '<path d="M-11 0L0 17L11 0Z" fill="$milk" stroke="$cocoa" stroke-width="4"/>')
                                 for a, x, y in ((-14, -58, -21), (-6, -20, -29), (6, 20, -29), (14, 58, -21)))
                       + pair(ball(-38, -70, 13, "$milk") + dots("$cocoa", 5.5, (-36, -69))) + dots("$leafDark", 4, (-9, -48), (9, -48))),
    33: Creature("astronaut",
                 white=shape("M-132 124 C-126 70 126 70 132 124Z", "#C9BEDD") + dots("#A999C4", 8, (-104, 110), (106, 112)),
                 back='<circle cy="-2" r="114" fill="$night"/>' + dots("$shine", 4, (-70, -66), (-96, -10), (54, -84), (92, -36), (-20, -100)) + star(-122, -108, 16),
                 extra='<circle cy="-2" r="114" fill="none" stroke="$cocoa" stroke-width="7"/>' + line("M-92 -40 A100 100 0 0 1 -40 -94", "#fff", 9)
                       + f'<rect x="-98" y="74" width="196" height="42" rx="20" fill="$milk" {LINE}/>' + dots("$tomato", 8, (-28, 95)) + dots("$mintDark", 8, (0, 95))
                       + dots("$butter", 8, (28, 95)) + line("M84 -80L108 -110") + ball(112, -116, 11, "$tomato"), extra_on="body",
                 extra_box=(-120, -132, 248, 253)),
    34: Creature("meringue angel", body="$shine", shade="#FFDE7A",
                 white=shape("M-110 122 C-146 122 -146 78 -116 76 C-112 46 -70 48 -60 64 H60 C70 48 112 46 116 76 C146 78 146 122 110 122 "
                             "C96 134 66 132 56 124 C36 136 -36 136 -56 124 C-66 132 -96 134 -110 122Z", "$ice"),
                 back=pair(shape("M-76 0 C-84 -40 -112 -70 -136 -72 C-144 -54 -138 -42 -130 -34 C-142 -22 -136 -6 -124 0 C-130 18 -112 36 -84 36Z", "#fff")
                           + line("M-130 -34l22 14M-124 0l20 4", width=4)),
                 extra=cord("M-46 -116 A46 14 0 1 0 46 -116 A46 14 0 1 0 -46 -116", "$butter", 8),
                 extra_box=(-58, -142, 116, 52)),
    35: Creature("wind-up toy", body="$steel", shade="#AFC4CA",
                 white=pair(ball(-56, 110, 22, "$tomato") + dots("$milk", 6, (-56, 110))),
                 back=cord("M84 20H108", "$butter", 9) + shape("M108 20 C96 -30 142 -34 138 -4 C137 8 128 16 120 20 C128 24 137 32 138 44 C142 74 96 70 108 20Z", "$butter"),
                 front=line("M-90 62Q0 84 90 62", width=4) + dots("$cocoa", 3.5, (-66, 82), (-24, 89), (24, 89), (66, 82)),
                 mouth='<rect x="-16" y="29" width="32" height="14" rx="4" fill="$milk" stroke="$cocoa" stroke-width="4"/>' + line("M-5 30V42M5 30V42", width=3),
                 extra=line("M0 -84V-110") + ball(0, -118, 13, "$tomato")),
}


def yolk(c):
    return f'<path d="{BODY}" fill="{c.body}" stroke="$cocoa" stroke-width="7"/><path d="{SHADE}" fill="{c.shade}"/>{SHINE}\n{c.front}'


def creature(c):
    return f'{c.white}{c.back}\n{yolk(c)}\n{c.marks}{CHEEKS}{EYES}{c.mouth}\n{c.extra}'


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
    s.slot("shadow", "root", shadow=s.part("shadow", "root", (-154, 100, 308, 44), SHADOW))
    if c.white:
        s.slot("white", "root", white=s.part("white", "root", (-150, 12, 300, 128), c.white))
    if c.back:
        s.slot("back", c.back_on, back=s.part("back", c.back_on, (-146, -142, 292, 280), c.back))
    s.slot("yolk", "body", yolk=s.part("yolk", "body", (-104, -116, 208, 236), yolk(c), type="mesh", columns=4, rows=5, bones=["body", "tip"]))
    if c.marks:
        s.slot("marks", "face", marks=s.part("marks", "face", (-82, -18, 164, 86), c.marks))
    s.slot("cheeks", "face", cheeks=s.part("cheeks", "face", (-76, 24, 152, 24), CHEEKS))
    eyes = (-48, -4, 96, 36)
    s.slot("eyes", "face", eyes=s.part("eyes", "face", eyes, EYES), eyes_shut=s.part("eyes_shut", "face", eyes, SHUT_EYES))
    if c.mouth:
        s.slot("mouth", "face", mouth=s.part("mouth", "face", (-20, 16, 40, 38), c.mouth))
    if c.extra:
        s.slot("extra", c.extra_on, extra=s.part("extra", c.extra_on, c.extra_box, c.extra))
    description = {"bones": s.bones, "slots": s.slots, "animations": ANIMATIONS}
    (folder / "skeleton.json").write_text(dump(description) + "\n", encoding="utf-8")


def dump(value, indent=0):
    """JSON with one line for whatever fits on it."""
    line = json.dumps(value, ensure_ascii=False)
    if len(line) + indent <= 140 or not isinstance(value, (dict, list)):
        return line
    pad = " " * (indent + 2)
    if isinstance(value, dict):
        return "{\n" + ",\n".join(f"{pad}{json.dumps(k)}: {dump(v, indent + 2)}" for k, v in value.items()) + "\n" + " " * indent + "}"
    return "[\n" + ",\n".join(pad + dump(v, indent + 2) for v in value) + "\n" + " " * indent + "]"


QUESTION_MARK = line("M-30 -14 C-30 -56 34 -56 32 -14 C30 10 0 8 0 36", "$milk", 20) + dots("$milk", 13, (0, 74))


def draw(number):
    c = CREATURES[number]
    folder, name = RSRC / "yolkmote" / str(number), f"yolkmote-{number}-"
    whole = creature(c)
    write(folder / f"{name}image.svg", 360, 320, "-160 -142 320 284", SHADOW + whole)
    write(folder / f"{name}icon.svg", 240, 240, "-148 -148 296 296", whole)
    write(folder / f"{name}icon_collection.svg", 140, 140, "-148 -148 296 296", whole)
    write(folder / f"{name}icon_ar.svg", 96, 96, "-148 -148 296 296", whole)
    if MASTER[str(number)].get("cookingResultType") == HAPPENING:
        write(folder / f"{name}happening.svg", 120, 120, "-148 -148 296 296", whole)
        write(folder / f"{name}happening_b.svg", 120, 120, "-148 -148 296 296", re.sub(r"\$\w+|#\w+", "$coal", whole) + QUESTION_MARK)
    if not MASTER[str(number)].get("disabledSpine"):
        skeleton(number, c)


if __name__ == "__main__":
    for n in [int(a) for a in sys.argv[1:]] or CREATURES:
        draw(n)
