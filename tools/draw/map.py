"""The world map: pages of ten levels through the lands of lands.py, no two of them alike.

A page is no picture. resources/tables/map-pages.json says where its trail runs, where the levels stand and which of the
small pictures in map/ lie where; the game puts them together. Here everything is laid out on one long strip, y up from
the foot of page 1, and cut into pages at the end. The first and the last page are what is seen beyond the two ends."""
import json
import random
from pathlib import Path

from lands import *

W, H, LEVELS, PAGES_A_LAND = 1080, 1500, 10, 10
LAST = max(int(number) for text in Path(ART, "../levels").glob("*.txt") for number in re.findall(r"^level (\d+)", text.read_text(), re.M))
# The first places of page 1 carry no level, nor do the last ones of the last page: the palace stands there.
UNUSED = 3
PAGES = (UNUSED + LAST) // LEVELS + 1
UNUSED_AT_END, PALACE = PAGES * LEVELS - UNUSED - LAST, PAGES * H - 330
# At a border the trail runs straight for so long on either side, without a level.
CROSSING = 190
# Between the middles of two levels, so that the stars of one touch no other.
APART = 196
# These do not stand in groves.
LONERS = ("cactus", "dead-tree", "crystal", "islet", "cloud", "sky-isle")


def land_of(page):
	return LANDS[min(max(page - 1, 0) // PAGES_A_LAND, len(LANDS) - 1)]


def along(turns, bend):
	"""Points of the trail: from turn to turn a curve that leaves and arrives upright."""
	points = [turns[0]]
	for (x0, y0), (x1, y1) in zip(turns, turns[1:]):
		pull = (y1 - y0) * bend
		for t in (i / 20 for i in range(1, 21)):
			s = t * t * (3 - 2 * t)
			points.append((x0 + (x1 - x0) * s, y0 + (y1 - y0) * s + 3 * pull * t * (1 - t) * (1 - 2 * t)))
	return points


def spaced(points, count):
	"""So many places at equal steps along a line, half a step from its ends."""
	lengths = [math.dist(a, b) for a, b in zip(points, points[1:])]
	step = sum(lengths) / count
	places, ahead = [], step / 2
	for (x0, y0), (x1, y1), length in zip(points, points[1:], lengths):
		while ahead <= length:
			places.append((round(x0 + (x1 - x0) * ahead / length), round(y0 + (y1 - y0) * ahead / length)))
			ahead += step
		ahead -= length
	return places


def wind(page, start, before, chance):
	"""The turns of a page's trail and its levels. `before` are the levels of the page below. None if nothing fits."""
	course, foot = land_of(page).course, (page - 1) * H
	enters, leaves = page % PAGES_A_LAND == 1, page % PAGES_A_LAND == 0 or page == PAGES
	low, high = foot + CROSSING * enters, foot + H - CROSSING * leaves
	spare = UNUSED_AT_END * (page == PAGES)
	if spare:
		high = PALACE - 50
	for attempt in range(400):
		# Where the land's own course leaves no room, any will do.
		legs, swing = (course.legs, course.swing) if attempt < 80 else ((2, 3, 4), (220, 330))
		shares = [chance.uniform(.8, 1.3) for _ in range(chance.choice(legs))]
		turns = [(start, low)]
		for i in range(len(shares)):
			x = turns[-1][0]
			side = -math.copysign(1, x or chance.choice((-1, 1)))
			x = chance.uniform(-40, 40) if abs(x) > 200 and chance.random() < course.onward else side * chance.uniform(*swing)
			if abs(turns[-1][0]) <= 40 and i:
				x = math.copysign(x, -turns[-2][0])
			turns.append((round(x), round(low + (high - low) * sum(shares[:i + 1]) / sum(shares))))
		if leaves:
			turns[-1] = (0, high)
		levels = spaced(along(turns, course.bend), LEVELS - spare) if spare < LEVELS else []
		near = before[-3:] + levels
		if all(math.dist(a, b) >= APART for i, a in enumerate(near) for b in near[i + 1:i + 4]):
			return [(0, foot)] * enters + turns + [(0, PALACE if spare else foot + H)] * leaves, levels + [(0, PALACE + H)] * spare
	return None


def lay_trail():
	"""Turns and levels by page. Where a page finds no trail, the one before it is laid again."""
	trails, levels, chance, page = {}, {0: []}, random.Random(1), 1
	while page <= PAGES:
		found = wind(page, trails[page - 1][-1][0] if page > 1 else 0, levels[page - 1], chance)
		if found:
			trails[page], levels[page] = found
		page = page + 1 if found else max(page - 1, 1)
	return trails, levels


class Room:
	"""What is taken of the strip, in squares of 20 units; a row is the bits of a number."""

	def __init__(self):
		self.rows = [0] * ((PAGES + 4) * H // 20)

	@staticmethod
	def squares(x, half, low, high):
		left = int(x - half + W) // 20
		return (2 << int(x + half + W) // 20 - left) - 1 << left, int(low + 2 * H) // 20, int(high + 2 * H) // 20 + 1

	def take(self, *area):
		bits, first, last = self.squares(*area)
		self.rows[first:last] = [row | bits for row in self.rows[first:last]]

	def is_free(self, *area):
		bits, first, last = self.squares(*area)
		return not any(row & bits for row in self.rows[first:last])


class Strip:
	UNDER, GROUND, OVER = range(3)  # patches, what lies under the trail, what stands on everything

	def __init__(self):
		self.placed = []
		# Nothing may hide what is kept in sight; nothing may stand where something has its foot.
		self.sight, self.feet = Room(), Room()

	def put(self, what, x, y, size=1, layer=None):
		self.placed.append((layer if layer is not None else self.GROUND if what.flat else self.OVER, -y, x, what, size))

	def try_put(self, what, x, y, size=1, keep_in_sight=False):
		half, high = what.half * size, what.high * size
		whole = (x, half * .86, y - (high * .9 if what.flat else 6), y + high * .9)
		foot = whole if what.flat else (x, half * .56, y - 10, y + max(14, high * (.5 if half > 125 else .12)))
		if not (self.sight.is_free(*whole) and self.feet.is_free(*(whole if keep_in_sight else foot))):
			return False
		self.feet.take(*foot)
		if keep_in_sight:
			self.sight.take(x, half * .7, y, y + high * .8)
		self.put(what, round(x), round(y), size)
		return True

	def border(self, y, land, beyond):
		kind, *things = land.border
		self.sight.take(0, W, y - 110, y + 110)
		if kind == "bridge":
			self.put(things[0], 0, y)
			self.put(things[1], 0, y, layer=self.OVER)
			return
		self.put(verge(land.name, beyond.ground, "#ffffff" if kind == "harbour" else mix(land.ground, beyond.ground, .5)), 0, y)
		if kind == "harbour":
			out = 1 if beyond.name == "isles" else -1
			self.put(things[0], 0, y + out * 30, layer=self.OVER)
			for what, x, far in ((things[1], -190, 70), (things[1], -400, 100), (things[2], 340, 110)):
				self.put(what, x, y + out * far - (out < 0) * 90, .8)
			self.sight.take(0, W, y - 230, y + 300 * (out > 0))
			return
		row = ((200, -40), (338, -40), (476, -40)) if kind == "wall" else ((350, 20), (520, -10), (250, -70), (440, -100))
		for x, dy in row:
			for side in (-1, 1):
				self.put(things[0], side * x, y + dy, .8 if dy == -70 else 1)
		self.put(sill(""), 0, y, layer=self.OVER)
		self.put(things[1], 0, y - (44 if things[1].name.startswith("gate") else 104))
		self.sight.take(0, 170, y, y + 200)

	def furnish(self, page, chance):
		land, foot = land_of(page), (page - 1) * H

		def strew(count, things, tries=12, reach=W / 2, sizes=(1,), **how):
			for _ in range(count):
				what = chance.choice(things)
				for attempt in range(tries):
					size = chance.choice(sizes) if attempt < tries / 2 else min(sizes)
					if self.try_put(what, chance.uniform(-reach, reach), foot + chance.uniform(0, H), size, **how):
						break

		if 1 <= page <= PAGES:
			strew(1, (land.landmarks[page % 2],), 160, W / 2 - 130, (1,), keep_in_sight=True) 
		if land.wide:
			strew(chance.randint(2, 4), land.wide, 30, W / 2 + 40, (1, .7))
		# Trees stand in groves of one kind, and thickest at the two sides.
		for _ in range(chance.randint(7, 11)):
			what = chance.choice(land.tall + land.tall[:1])
			x, y = chance.choice((-1, 1)) * chance.triangular(100, 560, 520), foot + chance.uniform(0, H)
			for _ in range(3 if what.name.startswith(LONERS) else 9):
				self.try_put(what, max(-560, min(560, x + chance.uniform(-130, 130))), y + chance.uniform(-130, 130), chance.choice((1, 1, .7)))
		strew(chance.randint(7, 11), land.low + (chance.choice(land.low),), 8, sizes=(1, 1, .7))
		grass = (tuft(land.name, shade(land.ground, -.2)),) * (land.name not in ("isles", "clouds", "dunes", "beach", "winter", "volcano", "crystal"))
		strew(18, land.small + grass, 4)
		for i in range(4):
			y = foot + 140 + (H - 280) * (i + chance.random()) / 4
			self.put(patch(f"{land.name}-{i % 2}", shade(land.ground, (.12, -.05)[i % 2])), chance.randint(-480, 480), round(y), layer=self.UNDER)

	def ends(self):
		self.put(shore("", WATER, SAND), 0, -110)
		self.put(planks, 0, 20, layer=self.OVER)
		self.put(sailboat, 180, -110)
		self.put(boat("pink", "#f470b0"), -330, -200, .7)
		self.sight.take(0, W, -H, 170)
		self.put(palace(""), 0, PALACE)
		self.sight.take(0, 380, PALACE - 50, PALACE + 740)


def paving(land):
	"""The game stamps a trail with each of these pictures in turn, at steps of so many units."""
	def stamp(name, half, step, paint):
		made = Thing(f"trail-{land.name}-{name}", half, half, True, paint)
		made.save()
		return ["map/" + made.name, step]

	dark = shade(land.trail, -.2)
	marks = {
		"pebbles": (18, 47, lambda p: p.path(disc(-8, -4, 6, 4) + disc(10, 8, 4, 3), dark)),
		"cobbles": (26, 46, lambda p: p.path(box(-21, -16, 42, 32, 14), shade(land.trail, .3), dark, 3)),
		"glints": (14, 50, lambda p: p.path(sparkle_path(0, 0, 13), "#fff")),
	}
	return [stamp("edge", 44, 18, lambda p: p.path(disc(0, 3, 40), mix(shade(land.trail, -.42), land.ground, .25))),
	        stamp("fill", 34, 16, lambda p: p.path(disc(0, 0, 33), land.trail)), stamp("mark", *marks[land.paving])]


def buttons():
	looks = {"open": ("#ffe9a6", "#ffb52e", "#d9720a", "#8d4a00"), "current": ("#d9ffb0", "#58c943", "#1d7a2c", "#0e4d1c"),
	         "locked": ("#e9eef8", "#aeb9d3", "#76829f", "#4d5872")}
	hard = {"open": ("#f3c6ff", "#b04fe0", "#641c92", "#3f0f60"), "current": ("#ffc2d8", "#ee3f7c", "#9a1048", "#5c0428"),
	        "locked": ("#dccfee", "#9c8cc0", "#5f5088", "#3c3060")}
	for kind, table in (("level", looks), ("hard", hard)):
		for state, (light, middle, dark, line) in table.items():
			p = Picture(f"map/{kind}-{state}", 160, 172)
			p.path(disc(80, 146, 66, 20), "#40310f", opacity=".3")
			p.path(disc(80, 90, 66), line)
			p.path(disc(80, 78, 66), p.ball(light, middle, dark, cx=.4, cy=.3, r=.9), line, 6)
			p.path(disc(68, 46, 33, 13), "#fff", opacity=".6")
			if kind == "hard":
				for side in (-1, 1):
					p.path(f"M{80 + side * 34} 24Q{80 + side * 64} 16 {80 + side * 56}-2 {80 + side * 40} 6 {80 + side * 20} 14z", light, line, 5, transform="translate(0 11)")
			p.save()


def draw():
	buttons()
	strip, (trails, levels) = Strip(), lay_trail()
	for page in range(1, PAGES + 1):
		for x, y in along(trails[page], land_of(page).course.bend):
			strip.sight.take(x, 44, y - 40, y + 40)
		for x, y in levels[page]:
			strip.sight.take(x, 70, y - 100, y + 64)
		if land_of(page) is not land_of(page + 1):
			strip.border(page * H, land_of(page), land_of(page + 1))
	strip.ends()
	for page in range(1, PAGES + 2):
		strip.furnish(page, random.Random(-page - 1000))

	# What reaches over the edge of a page is on the next one too.
	parts, drawn, layers = {}, {}, [([], []) for _ in range(PAGES + 2)]
	for layer, down, x, what, size in sorted(strip.placed, key=lambda entry: entry[:3]):
		drawn.setdefault(what.name, what)
		part = parts.setdefault(("map/" + what.name, size), len(parts))
		top, bottom = what.high * size - down, -what.low * size - down
		for page in range(max(int(bottom // H) + 1, 0), min(int(top // H) + 1, PAGES + 1) + 1):
			layers[page][layer == Strip.OVER].extend((part, x, round((top + bottom) / 2 - (page - .5) * H)))
	for what in (*drawn.values(), *(landmark for land in LANDS for landmark in land.landmarks)):
		what.save()

	def entry(page):
		middle = round((page - .5) * H)
		return {"land": LANDS.index(land_of(page)), "trail": [[x, y - middle] for x, y in trails.get(page, ())],
		        "levels": [[x, y - middle] for x, y in levels.get(page, ())],
		        "under": layers[page][0], "over": layers[page][1]}

	lists = {
		"lands": [{"firstLevel": max(i * PAGES_A_LAND * LEVELS + 1 - UNUSED, 1), "ground": land.ground, "name": land.name,
		           "bend": land.course.bend, "paving": paving(land)} for i, land in enumerate(LANDS)],
		"parts": [list(part) for part in parts],
		"pages": [entry(page) for page in range(PAGES + 2)],
	}
	text = ",\n".join(f'\t"{name}": [\n' + ",\n".join("\t\t" + json.dumps(row, separators=(",", ":")) for row in rows) + "\n\t]" for name, rows in lists.items())
	Path(ART, "../tables/map-pages.json").write_text(f'{{\n\t"lastLevel": {LAST},\n' + text + "\n}\n")
