"""What stands in the way of the pieces: wood, stone, leaves, cloth and small monsters.

Obstacles are matt and fill their cell. The number at the end of a name is how many hits the
thing still needs; what needs only one more is visibly about to break.
"""
import monsters
import things
from pen import *
from pieces import SHAPES

STONE = ("#e6cfa4", "#c29a66", "#8a6138", "#4f3218")
GRANITE = ("#dbe6f7", "#95a6c6", "#596a90", "#2a3455")


def cracks(p, d, dark, light="#fff", width=10):
	"""A crack is a dark line with a lit lower edge."""
	p.path(d, line=light, width=width, opacity=".35", transform="translate(3 4)")
	p.path(d, line=dark, width=width)


# Wood

def crate(p, level, colours=WOOD, emblem=None):
	light, middle, dark, outline = colours
	frame = box(14, 14, 228, 228, 20)
	p.solid(frame, colours, 8)
	p.path(box(40, 40, 176, 176, 6), p.down(dark, middle), outline, 6)
	for x in (84, 128, 172):
		p.path(f"M{x} 42v172", line=outline, width=5, opacity=".55")
	if not emblem:
		p.path("M44 66L66 44 212 190 190 212z", p.slant(light, middle), outline, 6)
	for x, y in ((27, 27), (229, 27), (27, 229), (229, 229)):
		p.path(disc(x, y, 6), outline)
	p.path("M26 40q0-14 14-14h150", line="#fff", width=6, opacity=".5")
	if level == 1 and not emblem:
		cracks(p, "M150 22l-18 34 26 26-20 34M24 150l34 10 14 28", outline)
		p.path("M168 132l46-14v62l-40 10z", "#1c0f06", outline, 6)
	if level >= 3:
		for turn in (0, 90, 180, 270):
			p.path("M8 70V26Q8 8 26 8H70L60 36H36V60z", p.slant(*IRON[:3]), IRON[3], 6, transform=f"rotate({turn} 128 128)" if turn else None)
		for x, y in ((26, 26), (230, 26), (26, 230), (230, 230)):
			p.path(disc(x, y, 7), "#fff", IRON[3], 4)
	return p


def colour_crate(name, colour):
	"""Opens only for its own colour, which it shows as a sign on painted wood."""
	p = Picture(name)
	light, middle, dark, outline = HUES[colour]
	crate(p, 2, (light, middle, dark, outline), True)
	p.path(box(50, 50, 156, 156, 14), p.down("#fffaf0", "#ffe3b8"), outline, 6)
	with p.group(transform="translate(56 56)scale(.56)"):
		p.path(SHAPES[colour], p.body(light, middle, dark), outline, 14)
	return p.save()


# Stone

def soft_rock(name, level):
	"""Sandstone: slabs on top of each other, one a hit, on a last cracked boulder."""
	p = Picture(name)
	light, middle, dark, outline = STONE
	chipped = "l-14 34 36 12 28-8C246 118 248 160 234 196"
	d = ("M22 190C8 150 22 96 58 62 96 26 150 22 186 44" + (chipped if level == 1 else "C236 70 252 150 234 196")
	     + " 224 232 180 240 128 240 76 240 34 232 22 190z")
	p.solid(d, STONE, 8)
	p.path("M40 160q0-60 44-88 30-18 62-16", line="#fff", width=9, opacity=".5")
	p.path("M26 196q40 22 102 22t102-22", line=dark, width=6, opacity=".6")
	for x, y in ((92, 184), (176, 112), (196, 168), (70, 130), (132, 92)):
		p.path(disc(x, y, 7, 5), dark, opacity=".6")
	if level == 1:
		cracks(p, "M150 34l-22 50 34 30-40 40 22 34-16 46M122 154l-60 16M162 114l56 6", outline)
	if level >= 3:
		p.path("M18 176q110 42 220 0v36q-110 42-220 0z", p.slant("#f6e7c8", "#d4b07a", "#a07a48"), outline, 7)
	if level >= 4:
		p.path("M24 118q104 38 208 0v34q-104 38-208 0z", p.slant("#f6e7c8", "#d4b07a", "#a07a48"), outline, 7)
	if level >= 5:
		p.path("M52 66q76 26 152 0l16 28q-92 34-184 0z", p.slant("#f6e7c8", "#d4b07a", "#a07a48"), outline, 7)
	return p


def hard_rock(name, level):
	"""Granite with sharp faces; iron clamps hold the whole one together."""
	p = Picture(name)
	light, middle, dark, outline = GRANITE
	chipped = "M70 20L176 14 192 46 226 60 244 176 190 238 76 242 60 206 16 190 12 84z"
	d = chipped if level == 1 else "M70 20L176 14 236 70 244 176 190 238 76 242 16 190 12 84z"
	p.solid(d, GRANITE, 8)
	with p.group(clip_path=p.clip(d)):
		p.path("M70 20l106-6-18 62-74 8z", light, opacity=".9")
		p.path("M12 84l72 0 8 90-76 16z", "#c2d0e8", opacity=".7")
		p.path("M92 174l90-10 8 74-114 4z", dark, opacity=".75")
		p.path("M236 70l-78 6 24 88 62 12z", dark, opacity=".45")
		p.path("M84 84l74-8 24 88-90 10z", middle, outline, 5, stroke_opacity=".35")
	p.path(d, line=outline, width=8)
	if level == 1:
		cracks(p, "M192 46l-38 32 20 28-18 30-42 34 18 66M114 170l-98 4M174 106l68 14", outline)
	if level >= 3:
		for turn in (0, 180):
			with p.group(transform=f"rotate({turn} 128 128)" if turn else None):
				p.path("M10 108h70v40H10z", p.down(*GOLD[:3]), GOLD[3], 7)
				p.path(disc(60, 128, 8), "#fff3b0", GOLD[3], 5)
	return p


def boulder(name, level, mossy=False):
	"""Covers two by two cells."""
	p = Picture(name, 512, 512)
	colours = ("#d9d2e8", "#a096b8", "#665a80", "#33294a") if mossy else ("#dcb98c", "#ab7f50", "#6f4a28", "#3a2210")
	light, middle, dark, outline = colours
	d = "M40 330C10 240 40 120 130 66 220 14 340 20 414 92 488 164 500 290 462 376 424 460 330 492 240 488 140 486 66 430 40 330z"
	p.solid(d, colours, 12, drop=12)
	p.path("M74 260C74 170 130 100 222 76", line="#fff", width=18, opacity=".45")
	p.path("M60 350C150 420 350 430 452 350", line=dark, width=9, opacity=".6")
	for x, y, r in ((170, 210, 26), (330, 150, 20), (390, 280, 28), (230, 370, 24), (290, 270, 14)):
		p.path(disc(x, y, r, r * .72), dark, opacity=".5")
		p.path(f"M{x - r} {y}a{r} {n(r * .72)} 0 0 0 {2 * r} 0", line=light, width=5, opacity=".6")
	if mossy:
		p.path("M96 96C170 20 350 20 420 98 440 122 420 150 396 132 380 168 344 160 334 128 316 170 270 166 258 126 236 160 196 156 188 122 166 158 120 150 112 124 92 130 84 112 96 96z", p.slant(*LEAF[:3]), LEAF[3], 10)
	if level <= 2:
		cracks(p, "M300 40l-40 92 56 60-50 70", outline, width=16)
	if level == 1:
		cracks(p, "M266 262l-70 60 40 76-30 82M266 262l104 50 20 130M196 322l-140 20", outline, width=18)
	return p


# Chains and ropes

def link(p, x, y, turn=0, size=1):
	p.defs["link"] = ('<g id="link" fill="none" stroke-linecap="round"><rect x="-30" y="-17" width="60" height="34" rx="17" stroke="#2c3548" stroke-width="21"/>'
	                  '<rect x="-30" y="-17" width="60" height="34" rx="17" stroke="#9fb0cc" stroke-width="11"/>'
	                  '<path d="M-17-19h30" stroke="#fff" stroke-width="5"/></g>', "link")
	p.use("link", transform=f"translate({n(x)} {n(y)})rotate({n(turn)})" + (f"scale({n2(size)})" if size != 1 else ""))


def chain(p, size=256):
	"""Two crossed chains that leave the thing beneath them visible."""
	for direction in (-1, 1):
		for i in range(5):
			at = size * (.1 + .2 * i)
			link(p, at, at if direction > 0 else size - at, 45 * direction, size / 256 * .96)
	return p


def padlock(p, x=128, y=128, size=1):
	with p.group(transform=f"translate({x} {y})scale({size})"):
		p.path("M-30-8v-26a30 30 0 0 1 60 0v26", line=IRON[3], width=27)
		p.path("M-30-8v-26a30 30 0 0 1 60 0v26", line="#c3cede", width=14)
		p.path(box(-50, -14, 100, 78, 16), p.slant(*GOLD[:3]), GOLD[3], 8)
		p.path("M-38-2h56", line="#fff", width=7, opacity=".7")
		p.path(disc(0, 18, 11), GOLD[3])
		p.path("M-5 20h10l5 26h-20z", GOLD[3])
	return p


def rope(name, kind):
	"""Lies along the edge between two cells: a stretch, a loose end and a knot to the next."""
	w = 256 if kind in ("h", "v") else 96
	p = Picture(name, *((w, 64) if kind != "v" else (64, w)))
	with p.group(transform="matrix(0 1 1 0 0 0)" if kind == "v" else None):
		if w == 256:
			p.path("M0 32h256", line="#4f2c10", width=34)
			p.path("M0 32h256", line="#e2b070", width=22)
			p.path("".join(f"M{x} 42l18-20" for x in range(6, 256, 24)), line="#8a5526", width=6)
			p.path("M0 25h256", line="#fff", width=4, opacity=".4")
		elif kind == "knot":
			p.path(box(26, 6, 44, 52, 16), p.down("#f0c88a", "#a86f36"), "#4f2c10", 7)
			p.path("M38 14v36M54 14v36", line="#8a5526", width=5)
		else:
			p.path("M96 32H56M56 32L12 14M56 32L8 32M56 32L14 50", line="#4f2c10", width=20)
			p.path("M96 32H56M56 32L12 14M56 32L8 32M56 32L14 50", line="#e2b070", width=9)
			p.path(box(46, 10, 26, 44, 10), "#c98d4e", "#4f2c10", 6)
	return p.save()


# Leaves

LEAVES = [(52, 50, 20), (138, 40, 80), (214, 62, 150), (34, 132, -40), (118, 122, 30), (206, 142, 100), (66, 208, 60), (150, 212, -20), (226, 220, 40)]
COVERS = {1: ("#2f7d5c", "#3f9a6a", "#1c5743"), 2: ("#9a6a35", "#b98243", "#6b4420"), 3: ("#8f4a3a", "#c46a3c", "#5a2a24")}


def cover(name, level):
	"""Lies under a piece and hides what is buried there; quiet, so that the piece stands out."""
	p = Picture(name)
	ground, leaf, line = COVERS[level]
	d = box(3, 3, 250, 250, 30)
	p.path(d, ground, line, 6)
	p.defs["leaf"] = (f'<g id="leaf"><path d="M-46 0Q-14-40 46 0Q-14 40-46 0z" fill="{leaf}" stroke="{line}" stroke-width="5"/>'
	                  f'<path d="M-40 0H34M-14 0l12-14M-14 0l12 14M8 0l10-9M8 0l10 9" fill="none" stroke="{line}" stroke-width="4" opacity=".7"/></g>', "leaf")
	with p.group(clip_path=p.clip(d)):
		for x, y, turn in LEAVES:
			p.use("leaf", transform=f"translate({x} {y})rotate({turn})scale(1.15)")
		if level == 3:
			for x, y, turn in ((88, 78, -30), (180, 96, 10), (94, 168, 100), (178, 178, -70)):
				p.use("leaf", transform=f"translate({x} {y})rotate({turn})scale(1.3)")
	p.path(d, line=line, width=6)
	p.path("M12 46q0-34 34-34h164q34 0 34 34", line="#fff", width=5, opacity=".22")
	return p.save()


def snow(name, level):
	"""Ice over buried penguins: the thicker, the whiter."""
	p = Picture(name)
	light, dark, line = {1: ("#a9d8f0", "#78b4dc", "#4a86b4"), 2: ("#cbe8f7", "#9ccbe6", "#5c94bc"), 3: ("#c2deee", "#9cc2da", "#5c8cb0")}[level]
	d, drift = box(3, 3, 250, 250, 30), "#dcebf6"
	p.path(d, p.slant(light, dark), line, 6)
	p.path("M40 96L104 34M36 150L150 38M150 224L222 152M190 226L224 192", line="#fff", width=10, opacity=".5")
	if level >= 2:
		p.path("M3 60V33Q3 3 33 3H223Q253 3 253 33V60C236 84 214 50 196 66 176 96 150 52 128 64 108 92 84 50 62 66 40 92 20 50 3 60z", drift, line, 5)
	if level == 3:
		p.path("M3 253V200C30 170 60 196 84 184 110 160 146 194 172 180 200 164 230 176 253 196V223Q253 253 223 253H33Q3 253 3 223z", drift, line, 5)
	return p.save()


def spread(name):
	"""Clover that spreads from cell to cell."""
	p = Picture(name)
	d = box(3, 3, 250, 250, 30)
	p.path(d, "#6f8f2a", "#3f5a14", 6)
	p.defs["clover"] = ('<g id="clover" fill="#8fb33a" stroke="#4d6b18" stroke-width="4">' + "".join(
		f'<path d="M0 0C-24-14-22-38-8-38-2-38 0-33 0-30 0-33 2-38 8-38 22-38 24-14 0 0z" transform="rotate({a})"/>' for a in (0, 120, 240)) + '</g>', "clover")
	with p.group(clip_path=p.clip(d)):
		for x, y, turn in LEAVES:
			p.use("clover", transform=f"translate({x} {y})rotate({turn})")
	for x, y in ((88, 86), (178, 176)):
		p.path(disc(x, y, 13), "#fff", "#c9d6a0", 5)
		p.path(disc(x, y, 5), "#ffd42e")
	p.path(d, line="#3f5a14", width=6)
	return p.save()


# Penguins, buried under the leaves. The size in the name is columns by rows.

FEATHERS = ("#8fb8ff", "#4b7de0", "#2a4aa8", "#14255e")


def face(p, x, y, r, turned=0):
	p.path(disc(x - r * .42, y + r * .1, r * .46, r * .52), "#fff")
	p.path(disc(x + r * .42, y + r * .1, r * .46, r * .52), "#fff")
	p.path(disc(x, y + r * .42, r * .72, r * .42), "#fff")
	for side in (-1, 1):
		p.path(disc(x + side * r * .38, y + r * .05, r * .15, r * .19), "#1c1430")
		p.path(disc(x + side * r * .38 - r * .05, y - r * .03, r * .06), "#fff")
		p.path(disc(x + side * r * .66, y + r * .42, r * .13, r * .09), "#ff9ab8")
	p.path(f"M{n(x - r * .24)} {n(y + r * .26)}q{n(r * .24)} {n(-r * .16)} {n(r * .48)} 0q{n(-r * .1)} {n(r * .34)} {n(-r * .24)} {n(r * .34)}t{n(-r * .24)} {n(-r * .34)}z",
	       "#ffa62e", "#a34a00", max(4, r * .07))


def penguin(name, columns, rows, special=False):
	"""A standing one: the head keeps its shape, the body grows with the size."""
	w, h = columns * 256, rows * 256
	p = Picture(name, w, h)
	unit = min(w, h * .8)
	r = unit * (.31 if h > w else .34)
	x, line = w / 2, max(7, unit / 34)
	if special:
		r *= .9
	top, foot = r * .68 if special else h * .04, h * .97
	half = min(w * .4, unit * .42)
	neck = top + r * 1.35
	body = f"M{n(x - r * .8)} {n(neck)}C{n(x - half * 1.25)} {n(neck + (foot - neck) * .35)} {n(x - half * 1.2)} {n(foot)} {n(x)} {n(foot - 4)}S{n(x + half * 1.25)} {n(neck + (foot - neck) * .35)} {n(x + r * .8)} {n(neck)}z"
	for side in (-1, 1):
		p.path(disc(x + side * half * .5, foot - unit * .045, half * .42, unit * .055), "#ffa62e", "#a34a00", line)
	for side in (-1, 1):  # wings
		a, b = x + side * half * .72, x + side * min(w * .47, half * 1.22)
		p.path(f"M{n(a)} {n(neck + r * .2)}Q{n(b)} {n(neck + (foot - neck) * .3)} {n(b)} {n(neck + (foot - neck) * .62)}Q{n(a)} {n(neck + (foot - neck) * .6)} {n(a)} {n(neck + r * .2)}z",
		       FEATHERS[2], FEATHERS[3], line)
	p.path(body, p.slant(*FEATHERS[:3]), FEATHERS[3], line)
	p.path(disc(x, (neck + foot) / 2 + (foot - neck) * .1, half * .66, (foot - neck) * .38), "#fff")
	p.path(disc(x, top + r, r), p.body(*FEATHERS[:3]), FEATHERS[3], line)
	face(p, x, top + r, r)
	scarf = ("#ffd42e", "#8d4a00") if special else ("#ef4b46", "#6d0716")
	p.path(f"M{n(x - r * .82)} {n(neck + r * .12)}q{n(r * .82)} {n(r * .5)} {n(r * 1.64)} 0v{n(r * .34)}q{n(-r * .82)} {n(r * .5)} {n(-r * 1.64)} 0z", scarf[0], scarf[1], line * .8)
	p.path(f"M{n(x + r * .3)} {n(neck + r * .62)}l{n(r * .42)} {n(-r * .1)}l{n(r * .12)} {n(r * .7)}h{n(-r * .5)}z", scarf[0], scarf[1], line * .8)
	if special:
		c = r * .62
		p.path(f"M{n(x - c)} {n(top + r * .2)}l{n(-c * .2)} {n(-c * .95)}l{n(c * .6)} {n(c * .4)}l{n(c * .6)} {n(-c * .7)}l{n(c * .6)} {n(c * .7)}l{n(c * .6)} {n(-c * .4)}l{n(-c * .2)} {n(c * .95)}z",
		       p.down(*GOLD[:3]), GOLD[3], line * .8)
	return p.save()


def sliding_penguin(name, columns, rows):
	"""A lying one slides on its belly to the right."""
	w, h = columns * 256, rows * 256
	p = Picture(name, w, h)
	r, line = h * .36, max(7, h / 36)
	x, y = w - r - h * .1, h * .46
	back = f"M{n(w * .05)} {n(h * .5)}C{n(w * .2)} {n(h * .16)} {n(w * .5)} {n(h * .1)} {n(x)} {n(h * .2)}Q{n(x + r * .9)} {n(h * .92)} {n(x - r * .2)} {n(h * .92)}H{n(w * .24)}C{n(w * .12)} {n(h * .9)} {n(w * .08)} {n(h * .7)} {n(w * .05)} {n(h * .5)}z"
	p.path(disc(w * .1, h * .76, h * .15, h * .09), "#ffa62e", "#a34a00", line)
	p.path(disc(w * .07, h * .6, h * .13, h * .08), "#ffa62e", "#a34a00", line)
	p.path(back, p.down(*FEATHERS[:3]), FEATHERS[3], line)
	p.path(f"M{n(w * .16)} {n(h * .8)}Q{n(w * .5)} {n(h * .6)} {n(x)} {n(h * .7)}Q{n(x + r * .3)} {n(h * .92 - line / 2)} {n(x - r * .2)} {n(h * .92 - line / 2)}H{n(w * .24)}Q{n(w * .18)} {n(h * .9)} {n(w * .16)} {n(h * .8)}z", "#fff")
	p.path(f"M{n(w * .52)} {n(h * .4)}Q{n(w * .36)} {n(h * .3)} {n(w * .24)} {n(h * .44)}Q{n(w * .36)} {n(h * .62)} {n(w * .54)} {n(h * .6)}z", FEATHERS[2], FEATHERS[3], line)
	p.path(f"M{n(x - r * .95)} {n(h * .22)}q{n(-r * .3)} {n(h * .34)} 0 {n(h * .68)}h{n(r * .4)}V{n(h * .2)}z", "#ef4b46", "#6d0716", line * .8)
	p.path(disc(x, y + h * .04, r), p.body(*FEATHERS[:3]), FEATHERS[3], line)
	face(p, x + r * .08, y + h * .04, r * .98)
	return p.save()


def first():
	for level in (1, 2, 3):
		crate(Picture(f"blocks/crate-{level}"), level).save()
		boulder(f"blocks/boulder-{level}", level).save()
		boulder(f"blocks/boulder-mossy-{level}", level, True).save()
		hard_rock(f"blocks/hard-rock-{level}", level).save()
		cover(f"blocks/leaves-{level}", level)
		snow(f"blocks/snow-{level}", level)
	for level in range(1, 6):
		soft_rock(f"blocks/soft-rock-{level}", level).save()
	for colour in HUES:
		colour_crate(f"blocks/colour-crate-{colour}", colour)
	spread("blocks/leaves-spread")
	chain(Picture("blocks/chain")).save()
	padlock(chain(Picture("blocks/chain-lock"))).save()
	padlock(Picture("blocks/lock")).save()
	chain(Picture("blocks/chain-big", 512, 512), 512).save()
	padlock(chain(Picture("blocks/chain-lock-big", 512, 512), 512), 256, 256, 1.7).save()
	for kind in ("h", "v", "knot", "end"):
		rope(f"blocks/rope-{kind}", kind)
	for columns, rows in ((1, 1), (1, 2), (2, 2), (2, 3), (2, 4), (3, 3), (3, 5), (3, 6)):
		penguin(f"blocks/penguin-stand-{columns}x{rows}", columns, rows)
	penguin("blocks/penguin-crown-2x2", 2, 2, True)
	penguin("blocks/penguin-crown-2x3", 2, 3, True)
	for columns, rows in ((2, 1), (3, 2), (5, 3), (6, 3)):
		sliding_penguin(f"blocks/penguin-lie-{columns}x{rows}", columns, rows)


def draw():
	first()
	monsters.draw()
	things.draw()
