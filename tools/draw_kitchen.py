#!/usr/bin/env python3
"""Draws the cooking screen: for each type of kitchenware its corner of the kitchen and its things in the recipe book,
and for each kitchenware its picture and its skeleton.

usage: tools/draw_kitchen.py

A kitchenware is drawn around the point (320, 700) of the screen. All of them cook alike: an egg jumps onto the
`seat`, wriggles there while the `tool` works, and ends under a cloche or as a lump of coal.
"""
from dataclasses import dataclass

from draw_creatures import RSRC, Skeleton, dump, write

TYPES = [  # wall, tile, counter, cabinet, band
    ("#E4F1D3", "#D2E7BC", "#F3D9AE", "#A9D596", "$leaf"),
    ("#FDE6CF", "#FAD5B4", "#F6EEDF", "#F5A183", "$orange"),
    ("#FCE0D8", "#F8CCC0", "#F6EEDF", "#F2C869", "#F58A6F"),
    ("#DDF2F0", "#C5E7E4", "#F3D9AE", "#B7A3D3", "$mint"),
    ("#565A86", "#666A98", "#B9A58C", "#9A8670", "#C3A8DC"),
]
INK, THIN = 'stroke="$cocoa" stroke-width="7"', 'stroke="$cocoa" stroke-width="5"'


def at(x, y, drawing, scale=1, turn=0):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})">{drawing}</g>'


def box(x, y, width, height, radius, fill, more=""):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="{fill}" {more}/>'


def oval(x, y, rx, ry, fill, more=""):
    return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{fill}" {more}/>'


def path(d, fill, more=""):
    return f'<path d="{d}" fill="{fill}" {more}/>'


def line(d, colour, width):
    return path(d, "none", f'stroke="{colour}" stroke-width="{width}"')


def rod(d, colour, width):
    return line(d, "$cocoa", width + 14) + line(d, colour, width)


def shadow(x, y, rx, ry):
    return oval(x, y, rx, ry, "$cocoa", 'opacity=".14"')


# ---- the corners of the kitchen ------------------------------------------------------------------

def utensils():
    heads = [oval(0, 104, 24, 20, "$steel"), box(-20, 80, 40, 50, 10, "$toast") + line("M-7 92v26M7 92v26", "#A9784E", 4),
             path("M0 66C-34 110 -18 134 0 134S34 110 0 66V134", "none"), oval(0, 108, 20, 28, "$toast"),
             path("M-20 84q-4 48 20 48t20 -48q14 -14 16 0q0 -26 -20 -22h-32z", "$tomato")]
    return line("M40 372H600", "#A9784E", 10) + "".join(
        at(96 + 112 * i, 372, f'<g stroke="#A9784E" stroke-width="4">{box(-5, 0, 10, 86, 5, "$milk")}{head}</g>')
        for i, head in enumerate(heads))


def jar(x, fill, height):
    return at(x, 646, f'<g stroke="#A9784E" stroke-width="4">{box(-22, -height, 44, height, 12, fill)}'
                      f'{box(-25, -height - 12, 50, 15, 6, "$toast")}</g>{box(-11, 16 - height, 22, 18, 5, "$milk")}')


def window():
    glass = (box(190, 140, 260, 180, 26, "#BFE9F0") + oval(396, 190, 22, 22, "$shine") + at(256, 204, path(PUFF, "$milk"), .8)
             + path("M196 314V286q50 -50 116 -6q70 -46 132 -6V314z", "#9BD38A") + line("M320 140V320", "$milk", 10))
    frame = [box(190, 140, 260, 180, 26, "none", f'stroke="{colour}" stroke-width="{width}"') for colour, width in (("#A9784E", 22), ("$milk", 14))]
    return glass + "".join(frame) + box(166, 316, 308, 22, 11, "$milk", 'stroke="#A9784E" stroke-width="4"')


def corner(wall, tile, counter, cabinet):
    tiles = "".join(box(x - 30 + row % 2 * -44, 6 + row * 58, 82, 52, 10, tile)
                    for row in range(11) for x in range(0, 800, 88) if (row * 3 + x // 88) % 4)
    doors = "".join(box(x, 900, 190, 260, 18, "none", 'stroke="#4A332826" stroke-width="5"') + box(x + 65, 924, 60, 12, 6, "$milk")
                    for x in (10, 225, 440))
    return (box(-30, 0, 700, 640, 0, wall) + tiles + window() + utensils() + box(-30, 860, 700, 276, 0, cabinet) + doors
            + box(-30, 626, 700, 230, 0, counter) + box(-30, 626, 700, 14, 0, "#4A332814") + box(-30, 866, 700, 14, 0, "#4A332820")
            + box(-40, 842, 720, 26, 0, "$milk", 'stroke="#A9784E" stroke-width="4"')
            + jar(30, "$butter", 60) + jar(84, "$pink", 44) + jar(606, "$mint", 54))


def fair(sky, haze, ground, kerb):
    def firework(colour):
        return "".join(at(0, 0, line("M0 -22V-52", colour, 6) + oval(0, -68, 5, 5, colour), turn=30 * i) for i in range(12))
    lantern = oval(0, 34, 26, 32, "FILL") + line("M-24 24h48M-24 44h48", "#4A332830", 3) + box(-12, 0, 24, 8, 3, "$cocoa")
    lanterns = "".join(at(20 + 100 * i, 366 + (9 - (i - 3) ** 2) * 4.4, lantern.replace("FILL", ("$tomato", "$shine")[i % 2]))
                       for i in range(7))
    stars = "".join(oval(i * 137 % 680 - 20, i * 89 % 600, 3, 3, "$shine") for i in range(40))
    stones = "".join(oval(i * 173 % 700 - 30, 670 + i * 67 % 440, 34, 11, kerb) for i in range(26))
    return (box(-30, 0, 700, 640, 0, sky) + stars + at(90, 220, firework("$pink")) + at(560, 280, firework("$butter"), .8)
            + path("M-30 560q90 -70 190 -10t200 -10t310 0V640H-30z", haze) + box(-30, 626, 700, 510, 0, ground) + stones
            + line("M-30 352Q320 460 670 352", "$cocoa", 4) + lanterns)


def hob():
    return (shadow(0, 128, 250, 14) + box(-236, 70, 472, 60, 20, "#BFCBCD", INK) + box(-236, 0, 472, 96, 26, "$steel", INK)
            + oval(0, 52, 150, 30, "$coal", THIN) + "".join(oval(x, 113, 13, 8, "$tomato") for x in (-180, -140)))


def cloth(colour):
    checks = "".join(f"M{x * .86} -20L{x} 124" for x in range(-210, 211, 70)) + "M-232 14H232M-244 52H244M-256 90H256"
    return path("M-222 -22H222L266 126H-266Z", "$milk", 'stroke="#A9784E" stroke-width="4"') + line(checks, colour, 12)


STATIONS = [cloth("#F2684A40"), hob(), hob(), cloth("#9B7BB840")]


# ---- kitchenware ---------------------------------------------------------------------------------

@dataclass(frozen=True)
class Ware:
    body: str  # stands still, behind the dish
    seat: tuple
    tool: str  # drawn around its bone
    tool_at: tuple
    work: dict  # the tool's timelines while it cooks
    front: str = ""  # covers the dish
    flames: bool = False
    hop: int = 14
    dish_scale: float = 1
    pictured: bool = True  # else the skeleton holds the body


def swing(low, high, times):
    step = 1.2 / times / 2
    return [[round(step * i, 3), high if i % 2 else low, "ease"] for i in range(2 * times + 1)]


def pan(outside, inside, handle):
    body = (rod("M130 -18L232 -84", handle, 24) + path("M-186 -8C-180 50 -130 66 -20 66S140 50 146 -8Z", outside, INK)
            + oval(-20, -10, 166, 58, outside, INK) + oval(-20, -6, 142, 43, inside) + line("M-150 34q20 14 56 19", "#FFFFFF70", 7))
    spatula = rod("M0 0L62 52", "$toast", 8) + at(84, 70, box(-32, -24, 64, 48, 12, "$steel", THIN) + line("M-14 -8h30M-14 8h30", "$cocoa", 4), turn=40)
    return Ware(body, (-20, 8), spatula, (-230, -120), {"rotate": swing(-4, 10, 2)}, flames=True, hop=70)


POT_WALL = (path("M-140 -84Q0 -40 140 -84V10Q140 66 84 66H-84Q-140 66 -140 10Z", "$tomato", INK)
            + path("M108 -70L136 -78V10Q136 62 76 62Q108 44 108 0Z", "#D9533A") + rod("M-140 -86Q0 -40 140 -86", "$milk", 8)
            + "".join(oval(x, y, 10, 10, "$milk") for x, y in ((-96, -20), (-32, -10), (32, -10), (-64, 30), (0, 36), (64, 30))))
AWNING = "M-200 -290H200L240 -204" + "q-40 50 -80 0" * 6 + "Z"

WARES = {
    1: Ware(shadow(0, 98, 220, 14) + box(-210, -6, 420, 100, 36, "$crust", INK) + box(-210, -50, 420, 124, 36, "$toast", INK)
            + oval(-176, 10, 11, 9, "$crust", THIN) + line("M-140 -24h90M-20 -24h40M70 50h90M-130 52h40", "#D19A5C", 6),
            (-40, 26), path("M-30 -22V26H-120Q-176 22 -190 -22Z", "#EEF2F2", INK) + line("M-150 2q14 12 36 12h70", "#BFCBCD", 6)
            + box(-34, -24, 92, 30, 14, "$tomato", INK), (214, -6), {"rotate": swing(0, 26, 4)}),
    2: pan("#6B564A", "#54423A", "$crust"),
    3: Ware(box(-186, -50, 60, 30, 15, "$coal", INK) + box(126, -50, 60, 30, 15, "$coal", INK)
            + oval(0, -88, 142, 34, "$milk", INK) + oval(0, -84, 124, 22, "#FFD98A") + POT_WALL,
            (-16, -52), rod("M0 10L44 -104q8 -18 24 -8", "$steel", 8), (76, -72), {"rotate": swing(-8, 12, 2)}, POT_WALL, True, 22),
    4: Ware(shadow(0, 102, 220, 14) + box(-170, 80, 50, 24, 8, "$coal", THIN) + box(120, 80, 50, 24, 8, "$coal", THIN)
            + box(-210, -190, 420, 276, 44, "$mint", INK) + box(-186, -164, 286, 226, 28, "$milk", INK)
            + box(-168, -126, 250, 170, 20, "#FFD98A", THIN) + line("M-140 -145H54", "$cocoa", 8) + line("M-150 -106h214", "$orange", 8)
            + oval(154, -50, 24, 24, "$milk", THIN) + line("M154 -50l11 -11", "$cocoa", 6) + box(128, 14, 52, 28, 12, "$tomato", THIN),
            (-43, 20), oval(0, 0, 26, 26, "$milk", THIN) + line("M0 0V-17", "$tomato", 7), (154, -124),
            {"rotate": [[0, 0], [0.4, 120], [0.8, 240], [1.2, 360]]}, line("M-150 -40l50 -50M-150 -8l24 -24", "#FFFFFF99", 8), hop=8, dish_scale=.86),
    5: Ware(shadow(0, 122, 230, 14) + rod("M-196 -210V10M196 -210V10", "$toast", 10) + box(-212, 10, 424, 108, 14, "$toast", INK)
            + line("M-170 78H180", "$tomato", 26).replace("/>", ' stroke-dasharray="1 56"/>') + box(-228, -22, 456, 58, 18, "$milk", INK)
            + oval(-20, 4, 130, 20, "$coal", THIN) + path(AWNING, "$milk", INK)
            + "".join(path(f"M{-200 + 133.3 * i:.0f} -290h67L{-160 + 160 * i} -204q-40 50 -80 0Z", "$tomato", THIN) for i in range(3)),
            (-20, 4), rod("M0 0V-40", "$toast", 4) + oval(0, -76, 42, 40, "$milk", THIN) + oval(0, -76, 17, 17, "$tomato"),
            (156, -4), {"rotate": swing(-30, 6, 4)}, pictured=False),
    6: pan("#DE8A55", "#A85F36", "$milk"),
    7: pan("#FFD84F", "#D99A2B", "$plum"),
}

CHEEKS = oval(-30, 10, 8, 5, "$blush") + oval(30, 10, 8, 5, "$blush")
EGG = (path("M0 -112C34 -112 50 -56 46 -34C40 8 -40 8 -46 -34C-50 -56 -34 -112 0 -112Z", "$milk", INK)
       + at(0, -46, oval(-17, 0, 5, 7, "$cocoa") + oval(17, 0, 5, 7, "$cocoa") + line("M-6 11q6 7 12 0", "$cocoa", 4) + CHEEKS))
WHITE = path("M-92 -4C-104 -30 -60 -40 -44 -32C-10 -48 50 -44 60 -30C110 -30 104 10 68 12C40 26 -80 26 -92 -4Z", "$milk", THIN)
YOLK = (path("M-50 -22C-54 -70 -32 -98 0 -98S54 -70 50 -22C50 8 -50 8 -50 -22Z", "$butter", INK) + line("M-34 -62q6 -18 22 -22", "$shine", 8)
        + at(0, -44, line("M-25 0q7 -9 14 0M11 0q7 -9 14 0M-6 11q6 7 12 0", "$cocoa", 5) + CHEEKS))
CLOCHE = (oval(0, -128, 15, 15, "$butter", INK) + path("M-98 -10C-98 -150 98 -150 98 -10Z", "#EEF2F2", INK)
          + path("M50 -100Q92 -70 94 -14H64Q68 -60 50 -100Z", "#C9D5D7") + line("M-68 -50q8 -34 40 -46", "#FFFFFF", 10)
          + box(-114, -14, 228, 24, 12, "$milk", INK))
COAL = (path("M-84 -6C-96 -30 -64 -38 -54 -40C-56 -112 50 -116 54 -44C100 -40 98 8 62 10C30 22 -76 22 -84 -6Z", "#54423A", INK)
        + line("M-30 -56l16 14m0 -14l-16 14M14 -56l16 14m0 -14l-16 14M-12 -20q6 -8 12 0t12 0", "$milk", 5))
PUFF = "M-26 14C-48 10 -42 -20 -20 -16C-16 -40 20 -40 24 -16C48 -16 46 16 24 16C12 28 -14 28 -26 14Z"
SPARK = path("M0 -26Q3 -3 26 0Q3 3 0 26Q-3 3 -26 0Q-3 -3 0 -26Z", "$butter", 'stroke="$cocoa" stroke-width="4"')
FLAME = path("M0 -34C8 -20 18 -12 16 0C12 16 -12 16 -16 0C-18 -12 -6 -18 0 -34Z", "$orange") + oval(0, 0, 7, 9, "$shine")
PUFFS = {"puff0": (-96, -96), "puff1": (8, -150), "puff2": (96, -104)}


def showing(**attachments):
    return {slot: {"attachment": [[0, name]]} for slot, name in attachments.items()}


def puffs(kind, rise):
    """Each swells and fades in its turn, within 1.2 seconds."""
    bones = {}
    for i, name in enumerate(PUFFS):
        start = .2 * i
        bones[name] = {"scale": [[0, .02, .02], [start + .01, .02, .02, "easeOut"], [start + .4, 1, 1, "easeIn"], [start + .78, .02, .02], [1.2, .02, .02]],
                       "translate": [[start, 0, 0], [start + .78, 0, -rise]]}
    return bones, showing(**dict.fromkeys(PUFFS, kind))


def animations(ware):
    def with_puffs(kind, rise, bones, slots):
        puff_bones, puff_slots = puffs(kind, rise)
        return {"bones": bones | puff_bones, "slots": slots | puff_slots}
    size = ware.dish_scale
    pop = {"dish": {"scale": [[0, .3, .3, "easeOut"], [.2, .9, 1.2, "ease"], [.36, 1.12, .9, "ease"], [.5, 1, 1]]}}
    fire = showing(flames="flames") if ware.flames else {}
    return {
        "start": {"bones": {"tool": {"rotate": [[0, 0], [.1, 0]]}}},
        "cook_start": {
            "bones": {"dish": {"translate": [[0, -330, -60, "easeOut"], [.35, -150, -300 * size, "easeIn"], [.7, 0, 0]],
                               "rotate": [[0, -170], [.7, 0]],
                               "scale": [[.7, 1, 1, "easeOut"], [.8, 1.3, .6, "ease"], [.95, .9, 1.15, "ease"], [1.1, 1, 1]]}},
            "slots": {"dish": {"attachment": [[0, "egg"], [.8, "yolk"]]}, "white": {"attachment": [[0, None], [.8, "white"]]}}},
        "cook_loop": with_puffs("steam", 60, {
            "dish": {"translate": [[0, 0, 0], [.2, 0, 0, "easeOut"], [.5, 0, -ware.hop, "easeIn"], [.8, 0, 0]],
                     "scale": [[0, 1, 1, "ease"], [.2, 1.1, .88, "ease"], [.4, .95, 1.06, "ease"], [.8, 1, 1, "ease"], [.9, 1.1, .88, "ease"], [1.2, 1, 1]]},
            "tool": ware.work, "flames": {"scale": [[t, 1, height, ease] for t, height, ease in swing(.8, 1.15, 4)]}},
            showing(dish="yolk", white="white") | fire),
        "complete_start": {"bones": pop, "slots": showing(dish="cloche")},
        "complete_loop": with_puffs("spark", 10, {
            "dish": {"rotate": [[0, 0], [.6, 0, "ease"], [.72, -5, "ease"], [.84, 5, "ease"], [.96, -3, "ease"], [1.08, 0]]}}, showing(dish="cloche")),
        "fail_start": {"bones": pop, "slots": showing(dish="coal")},
        "fail_loop": with_puffs("smoke", 80, {"dish": {"scale": [[0, 1, 1, "ease"], [.6, 1.03, .95, "ease"], [1.2, 1, 1]]}}, showing(dish="coal")),
    }


def draw_ware(number, ware):
    name, (x, y) = f"kitchenware-{number}-bg", ware.seat
    folder, whole = RSRC / "kitchenware" / str(number), (-260, -300, 520, 440)
    if ware.pictured:
        write(folder / f"{name}.svg", 520, 440, "-260 -300 520 440", ware.body)
    bones = {"root": (None, 0, 0), "flames": ("root", 0, 80), "tool": ("root", *ware.tool_at), "dish": ("root", x, y)}
    bones |= {puff: ("root", x + dx, y + dy) for puff, (dx, dy) in PUFFS.items()}
    s = Skeleton(folder / f"{name}_spine2.skeleton", bones, 1)

    def slot(slot_name, bone, around, hidden=True, scale=1, **drawings):
        _, bone_x, bone_y = bones[bone]
        left, top, width, height = around
        s.slot(slot_name, bone, **{key: s.part(key, bone, (bone_x + left, bone_y + top, width, height), at(bone_x, bone_y, drawing, scale))
                                   for key, drawing in drawings.items()})
        if hidden:
            s.slots[-1]["shows"] = None

    if not ware.pictured:
        slot("body", "root", whole, False, body=ware.body)
    if ware.flames:
        slot("flames", "flames", (-140, -40, 280, 60), flames="".join(at(dx, -abs(dx) / 30, FLAME) for dx in range(-110, 111, 44)))
    slot("white", "dish", (-110, -50, 220, 80), scale=ware.dish_scale, white=WHITE)
    slot("dish", "dish", (-122, -152, 244, 176), scale=ware.dish_scale, egg=EGG, yolk=YOLK, cloche=CLOCHE, coal=COAL)
    slot("tool", "tool", (-200, -130, 340, 250), False, tool=ware.tool)
    if ware.front:
        slot("front", "root", (-170, -110, 340, 190), False, front=ware.front)
    for puff in PUFFS:
        slot(puff, puff, (-50, -44, 100, 76), steam=path(PUFF, "#FFFFFFD0"), smoke=path(PUFF, "#6B5A52D0"), spark=SPARK)
    (s.folder / "skeleton.json").write_text(dump({"bones": s.bones, "slots": s.slots, "animations": animations(ware)}) + "\n")


# ---- the recipe book -----------------------------------------------------------------------------

def small(ware, scale):
    """Around (0, 0), with its lines as heavy as at full size."""
    drawing = ware.body + at(*ware.seat, WHITE + YOLK) + at(*ware.tool_at, ware.tool) + ware.front
    return at(0, (110 if not ware.pictured else 40) * scale, drawing.replace('stroke-width="7"', 'stroke-width="14"'), scale)


def draw_book():
    atlas = RSRC / "atlas" / "recipe0.atlas"
    for kind, (*_, band) in enumerate(TYPES):
        write(atlas / f"mat{kind}.svg", 440, 96, "0 0 440 96",
              box(4, 12, 432, 80, 34, "$cocoa") + box(4, 4, 432, 80, 34, band, 'stroke="$cocoa" stroke-width="6"')
              + box(16, 14, 408, 60, 26, "#FFFDF6B0"))
        write(atlas / f"recipebuy{kind}.svg", 150, 120, "-75 -60 150 120", small(WARES[kind + 1], .25))
    for number, ware in WARES.items():
        write(atlas / f"circle{number - 1}.svg", 120, 120, "-60 -60 120 120",
              oval(0, 0, 56, 56, "$milk", 'stroke="$cocoa" stroke-width="6"') + small(ware, .18))


if __name__ == "__main__":
    for kind, (*colours, _) in enumerate(TYPES):
        write(RSRC / "bg" / f"bg-background_kitchenware{kind}.svg", 700, 1136, "-30 0 700 1136",
              (corner if kind < len(STATIONS) else fair)(*colours))
    for kind, station in enumerate(STATIONS):
        write(RSRC / "cooking" / f"cooking-{kind}.svg", 560, 180, "-280 -30 560 180", station)
    for number, ware in WARES.items():
        draw_ware(number, ware)
    draw_book()
