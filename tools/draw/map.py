"""The world map: pages of 1080 by 1500 that fit onto each other in any order, and what stands on them.

The trail enters every page at the middle of its lower edge and leaves at the middle of the upper one,
with the same slope, and both edges are plain meadow. Where the level buttons stand on it is written to
resources/tables/map-pages.json, in units from the page's middle, y up."""
import json
import random

from backgrounds import blossoms, fir, tree
from pen import *

W, H, LEVELS = 1080, 1500, 10
GRASS = "#93d970"

# How far the trail swings: weights of one, two and three waves a page. a + 2b + 3c is the same for all.
SWINGS = ((300, 0, 0), (190, 55, 0), (380, -100, 40), (240, 60, -20), (150, 30, 30), (330, 30, -30))


def trail(swing, t):
	"""The trail's place on the page; t runs from 0 at the lower edge to 1 at the upper one."""
	x = sum(weight * math.sin(2 * math.pi * (i + 1) * t) for i, weight in enumerate(swing))
	return W / 2 + x, H * (1 - t)


class Page:
	def __init__(self, name, swing, heart, seed):
		self.swing, self.chance = SWINGS[swing], random.Random(seed)
		self.p = Picture("map/" + name, W, H)
		self.points = [trail(self.swing, i / 60) for i in range(-2, 63)]
		self.p.path(f"M0 0h{W}v{H}H0z", GRASS)
		if heart:
			clear = (heart, 0)
			self.p.path(f"M0 0h{W}v{H}H0z", self.p.down(clear, (heart, 1), (heart, 1), (heart, 1), clear))
		self.things = []
		self.taken = []

	def free(self, x, y, room):
		return (all((x - px) ** 2 + (y - py) ** 2 > (room + 84) ** 2 for px, py in self.points)
		        and all((x - tx) ** 2 + (y - ty) ** 2 > (room + r) ** 2 for tx, ty, r in self.taken))

	def keep(self, x, y, room):
		self.taken.append((x, y, room))

	def scatter(self, count, room, draw, low=190, high=H - 30):
		"""Draws so many things where nothing else stands, the far ones first."""
		for _ in range(count * 30):
			if count == 0:
				break
			x, y = self.chance.uniform(20, W - 20), self.chance.uniform(low, high)
			if self.free(x, y - room / 2, room):
				self.keep(x, y - room / 2, room * .8)
				self.things.append((y, x, draw))
				count -= 1

	def patch(self, x, y, w, h, colour, opacity=.5):
		self.p.path(disc(x, y, w, h), colour, opacity=n2(opacity))

	def water(self, d, shore="#ecdba6"):
		p = self.p
		p.path(d, line=shore, width=44)
		p.path(d, p.down("#8fe3f2", "#4fbfe4"), "#5cb8dc", 5)
		return d

	def lay_trail(self):
		p = self.p
		line = "M" + "L".join(f"{n(x)} {n(y)}" for x, y in self.points)
		p.shape(line, "way")
		p.use("way", fill="none", stroke="#4f8a3c", stroke_width="74", stroke_opacity=".35", transform="translate(0 9)")
		p.use("way", fill="none", stroke="#b98a4e", stroke_width="66")
		p.use("way", fill="none", stroke="#f3dfae", stroke_width="52")
		p.use("way", fill="none", stroke="#d8b87a", stroke_width="9", stroke_dasharray="2 41", stroke_linecap="round")

	def save(self):
		self.lay_trail()
		for y, x, draw in sorted(self.things, key=lambda thing: thing[0]):
			draw(self.p, x, y)
		self.p.save()
		places = [trail(self.swing, (i + .5) / LEVELS) for i in range(LEVELS)]
		return {"picture": self.p.name, "buttons": [[round(x - W / 2), round(H / 2 - y)] for x, y in places]}


def ground_shadow(p, x, y, w):
	p.path(disc(x, y, w, w * .3), "#2f5a2a", opacity=".28")


def leafy(colour, size=1):
	def draw(p, x, y):
		ground_shadow(p, x + 8 * size, y, 50 * size)
		tree(p, x, y, size * .9, colour)
	return draw


def pine(colour, size=1, snow=False):
	def draw(p, x, y):
		ground_shadow(p, x + 6 * size, y, 56 * size)
		p.path(box(x - 8 * size, y - 26 * size, 16 * size, 28 * size), "#8a5a34")
		fir(p, x, y - 14 * size, size * .8, colour)
		if snow:
			p.path(f"M{n(x)} {n(y - 166 * size)}l{n(34 * size)} {n(60 * size)}q{n(-17 * size)} {n(14 * size)} {n(-34 * size)} 0q{n(-17 * size)} {n(14 * size)} {n(-34 * size)} 0z", "#fff", opacity=".92")
	return draw


def rock(p, x, y):
	ground_shadow(p, x + 4, y, 46)
	p.path(f"M{n(x - 44)} {n(y)}l10-34 26-18 34 8 20 30-4 14z", p.down("#dfe4ec", "#98a3b8"), "#667088", 5)
	p.path(f"M{n(x - 24)} {n(y - 34)}l18-10 22 6", line="#fff", width=5, opacity=".7")


def house(roof):
	def draw(p, x, y):
		ground_shadow(p, x + 10, y, 92)
		p.path(box(x - 62, y - 92, 124, 94, 6), p.down("#fff6e0", "#f3d8a4"), "#8a4b1f", 6)
		p.path(f"M{n(x - 82)} {n(y - 84)}L{n(x)} {n(y - 158)} {n(x + 82)} {n(y - 84)}z", p.down(*roof), "#74291a" if roof[0] == "#ff8f6a" else "#123f78", 6)
		p.path(box(x - 18, y - 56, 36, 58, 14), "#a8683a", "#6a3a18", 5)
		for side in (-42, 42):
			p.path(box(x + side - 12, y - 62, 24, 24, 5), "#8fdcff", "#8a4b1f", 5)
	return draw


def windmill(p, x, y):
	ground_shadow(p, x + 10, y, 80)
	p.path(f"M{n(x - 52)} {n(y)}l18-150h68l18 150z", p.across("#fffaf0", "#ecd2a2"), "#8a4b1f", 6)
	p.path(f"M{n(x - 42)} {n(y - 146)}Q{n(x)} {n(y - 214)} {n(x + 42)} {n(y - 146)}z", "#e2583e", "#74291a", 6)
	p.path(box(x - 16, y - 50, 32, 50, 14), "#a8683a", "#6a3a18", 5)
	for turn in (20, 110, 200, 290):
		p.path("M-5-8H5V-118H34V-34H5", "#fff", "#8a4b1f", 5, transform=f"translate({n(x)} {n(y - 152)})rotate({turn})")
	p.path(disc(x, y - 152, 11), "#ffc42e", "#7a4300", 5)


def palm(p, x, y):
	ground_shadow(p, x + 14, y, 50)
	p.path(f"M{n(x)} {n(y)}q-10-70 14-130", line="#a8743c", width=20)
	for turn in (-160, -115, -60, -15, 25):
		p.path("M0 0Q46-32 104-4 52-6 0 0z", "#3fae6a", "#2c8a52", 4, transform=f"translate({n(x + 14)} {n(y - 132)})rotate({turn})")


def boat(p, x, y):
	p.path(disc(x, y + 14, 66, 12), "#fff", opacity=".5")
	p.path(f"M{n(x)} {n(y - 14)}V{n(y - 122)}L{n(x + 58)} {n(y - 28)}z", "#fff", "#8a4b1f", 5)
	p.path(f"M{n(x - 8)} {n(y - 28)}V{n(y - 98)}L{n(x - 46)} {n(y - 28)}z", "#ffb84d", "#8a4b1f", 5)
	p.path(f"M{n(x - 60)} {n(y - 16)}H{n(x + 66)}L{n(x + 44)} {n(y + 18)}H{n(x - 42)}z", p.down("#e2774e", "#a8402a"), "#6a2412", 6)


def flowers(page, count, *colours):
	spots = []
	while len(spots) < count:
		x, y = page.chance.uniform(30, W - 30), page.chance.uniform(60, H - 60)
		if page.free(x, y, 0):
			spots.append((round(x), round(y), round(page.chance.uniform(.8, 1.5), 1)))
	blossoms(page.p, spots, *colours)


def meadow():
	page = Page("meadow", 0, "#a6e27a", 3)
	page.patch(240, 420, 260, 120, "#b6ea88")
	page.patch(840, 1060, 260, 130, "#b6ea88")
	page.water("M90 900Q40 1010 160 1040T360 980 300 850 90 900z")
	page.keep(205, 945, 190)
	flowers(page, 34)
	page.scatter(9, 62, leafy("#4fb05a"))
	page.scatter(5, 46, leafy("#69c05c", .75))
	return page.save()


def river():
	page = Page("river", 1, "#9fe07a", 8)
	d = "M-40 640C200 560 330 760 560 720S900 560 1120 640V830C900 760 780 910 560 920S220 800-40 850z"
	page.water(d)
	p = page.p
	for x, y in ((90, 720), (320, 770), (820, 740), (960, 690), (200, 800)):
		p.path(f"M{x} {y}h70M{x + 34} {y + 24}h52", line="#fff", width=7, opacity=".5")
	for x in range(-20, W + 40, 90):
		page.keep(x, 745, 130)
	page.things.append((790, 240, boat))
	flowers(page, 18)
	page.scatter(8, 60, leafy("#4fb05a"))
	page.scatter(4, 46, rock)
	# The bridge lies over the water and under the trail's dots.
	lay = page.lay_trail

	def with_bridge():
		lay()
		inside = [(x, y) for x, y in page.points if 630 < y < 920]
		way = "M" + "L".join(f"{n(x)} {n(y)}" for x, y in inside)
		p.path(way, line="#6a3a18", width=104)
		p.path(way, line="#c98f52", width=90)
		p.add(f'<path d="{way}" fill="none" stroke="#a86c34" stroke-width="88" stroke-dasharray="5 19"/>')
	page.lay_trail = with_bridge
	return page.save()


def forest():
	page = Page("forest", 2, "#74c668", 5)
	page.patch(300, 500, 240, 140, "#8ad474")
	flowers(page, 12, "#ffe3f2", "#f463b4")
	page.scatter(22, 52, pine("#2f9a5c"))
	page.scatter(12, 54, leafy("#3fa45a"))
	page.scatter(4, 44, rock)
	return page.save()


def village():
	page = Page("village", 3, "#b2e684", 11)
	page.patch(250, 380, 230, 110, "#e9d99a", .6)
	page.patch(830, 1010, 230, 110, "#e9d99a", .6)
	flowers(page, 26, "#fff4c4", "#ff9a3d")
	page.scatter(1, 120, windmill, 300, 900)
	page.scatter(3, 104, house(("#ff8f6a", "#d8452e")))
	page.scatter(2, 104, house(("#8fc8ff", "#3f7fd0")))
	page.scatter(9, 52, leafy("#58b45c", .85))
	return page.save()


def beach():
	page = Page("beach", 4, "#f6e0a6", 4)
	d = "M-40 330C160 300 270 470 230 660S330 980 170 1130-40 1180-40 1180z"
	page.water(d, "#fff3cf")
	for y in range(340, 1200, 90):
		page.keep(60, y, 190)
	page.things.append((660, 96, boat))
	for x, y in ((40, 470), (120, 800), (60, 980)):
		page.p.path(f"M{x} {y}h70M{x + 30} {y + 24}h52", line="#fff", width=7, opacity=".55")
	page.scatter(8, 66, palm)
	page.scatter(5, 44, rock)

	def starfish(p, x, y):
		p.path(poly([(x + (26 if i % 2 == 0 else 11) * math.sin(math.pi * i / 5), y - (26 if i % 2 == 0 else 11) * math.cos(math.pi * i / 5)) for i in range(10)]), "#ff9a6a", "#c95a2a", 6)
	page.scatter(6, 34, starfish, 420, 1080)
	return page.save()


def winter():
	page = Page("winter", 5, "#eef7ff", 6)
	page.patch(820, 520, 230, 120, "#d4e9fb", .8)
	page.patch(840, 1060, 200, 100, "#d4e9fb", .8)
	page.water("M110 900Q40 990 150 1040T370 990 310 870 110 900z", "#fff")
	page.keep(210, 955, 190)
	page.scatter(16, 54, pine("#4f9f88", 1, True), 380, 1200)
	page.scatter(5, 54, pine("#2f9a5c", .9))

	def snowman(p, x, y):
		ground_shadow(p, x + 4, y, 44)
		for dy, r in ((-30, 38), (-84, 27)):
			p.path(disc(x, y + dy, r), p.ball("#fff", "#eef5ff", "#b8cbe6"), "#8a9cc0", 5)
		p.path(disc(x - 9, y - 90, 4) + disc(x + 9, y - 90, 4), "#2b1c3a")
		p.path(f"M{n(x)} {n(y - 82)}l26 6-26 4z", "#f3862b")
		p.path(f"M{n(x - 26)} {n(y - 62)}Q{n(x)} {n(y - 48)} {n(x + 26)} {n(y - 62)}", line="#e23b36", width=12)
	page.scatter(2, 70, snowman, 420, 1100)
	return page.save()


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


def ends():
	"""The sea at the foot of the map, and the clouds that hide what is not built yet."""
	p = Picture("map/foot", W, 520)
	p.path(f"M0 0H{W}V520H0z", p.down("#5fd0e2", "#3db2dc"))
	p.path("M0-10H1080V120Q900 190 720 140T360 160 0 130z", "#ecdba6")
	p.path("M0-10H1080V84Q900 150 720 100T360 120 0 90z", GRASS)
	for x, y in ((120, 250), (420, 320), (760, 260), (920, 380), (220, 420)):
		p.path(f"M{x} {y}h90M{x + 40} {y + 28}h70", line="#fff", width=8, opacity=".5")
	boat(p, 640, 330)
	p.path("M500 60H580V210H500z", "#c98f52", "#6a3a18", 6)
	for y in range(84, 210, 24):
		p.path(f"M500 {y}h80", line="#6a3a18", width=4)
	p.save()

	p = Picture("map/top", W, 620)
	# Banks of clouds, the lowest one behind; each ends in a row of bumps.
	for depth, colour, bumps in (
			(560, "#bfe8f5", (90, 150, 110, 180, 130, 100, 160, 120, 170)),
			(450, "#dcf4fb", (150, 110, 190, 120, 160, 100, 180, 140)),
			(330, "#ffffff", (110, 180, 130, 200, 120, 170, 150, 190))):
		edge = "".join(f"a{n(width / 2)} {n(width * .42)} 0 0 0 {width} 0" for width in bumps)
		p.path(f"M-20 -10V{depth - 60}{edge}V-10z", colour)
	p.save()


def draw():
	pages = [page() for page in (meadow, river, forest, village, beach, winter)]
	buttons()
	ends()
	file = os.path.join(ART, "..", "tables", "map-pages.json")
	lines = ",\n".join("\t\t" + json.dumps(page) for page in pages)
	text = f'{{\n\t"height": {H},\n\t"pages": [\n{lines}\n\t]\n}}\n'
	if not os.path.exists(file) or open(file).read() != text:
		open(file, "w").write(text)
