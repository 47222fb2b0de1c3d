"""The four companions, each with a shape and a pose of its own.

All parts of an animal are drawn in one frame: the middle of its feet is 0, 0 and it is about 400 high. A part becomes a
picture whose middle is the joint that it turns about; the animal's template has the same JOINTS (with y up)."""
from interface import star
from pen import *

INK = "#2b1c3a"
MOODS = ("calm", "shut", "joy", "loss")
# The mouth of a calm face that speaks: half its width and height.
TALKING = {"half": (16, 8), "open": (19, 16)}


def both(p):
	"""Draws what is in the loop on the left, and again mirrored."""
	for flip in (None, "scale(-1 1)"):
		with p.group(transform=flip):
			yield


def eyes(p, mood, x, y, r, iris=None):
	for side in (-1, 1):
		at = side * x
		if mood == "shut":
			p.path(f"M{n(at - r)} {y}q{n(r)} {n(r * .9)} {n(2 * r)} 0", line=INK, width=7)
		elif mood == "joy":
			p.path(f"M{n(at - r)} {n(y + r * .4)}q{n(r)} {n(-r * 1.7)} {n(2 * r)} 0", line=INK, width=8)
		else:
			if iris:
				p.path(disc(at, y, r * 1.25, r * 1.35), iris, INK, 3)
			p.path(disc(at, y, r * .92, r * 1.12), INK)
			p.path(disc(at - r * .3, y - r * .42, r * .38), "#fff")
			p.path(disc(at + r * .35, y + r * .45, r * .18), "#fff", opacity=".8")
		if mood == "loss":
			p.path(f"M{n(at - side * r * .8)} {n(y - r * 2.1)}q{n(side * r * .6)} {n(r * .7)} {n(side * r * 2)} {n(r * .8)}", line=INK, width=6)
	if mood == "loss":
		p.path(f"M{n(x + r * .7)} {n(y + r)}q16 22 0 28-16-6 0-28z", "#9fe0ff", "#2f7fd8", 3)


def mouth(p, mood, y, line, teeth=False):
	if mood == "joy":
		p.path(f"M-25 {y + 6}q25 8 50 0-3 36-25 36t-25-36z", "#8a1c2c", line, 5)
		p.path(f"M-14 {y + 35}q14-16 28 0-14 9-28 0z", "#ff8fa0")
	elif mood in TALKING:
		wide, high = TALKING[mood]
		p.path(f"M0 {y}v7", line=line, width=5)
		p.path(disc(0, y + 8 + high, wide, high), "#8a1c2c", line, 5)
		p.path(disc(0, y + 8 + high * 1.5, wide * .55, high * .35), "#ff8fa0")
	elif mood == "loss":
		p.path(f"M0 {y}v9M-17 {y + 22}q17-20 34 0", line=line, width=5)
	else:
		p.path(f"M0 {y}v7M-25 {y + 6}q12 16 25 1 13 15 25-1", line=line, width=5)
	if teeth and mood != "loss":
		p.path(f"M-10 {y + 11}h20v15q-10 4-20 0z", "#fff", line, 3)


def blush(p, x, y):
	p.path(disc(-x, y, 16, 10) + disc(x, y, 16, 10), "#ff7a8a", opacity=".45")


def scarf(p, x, y, half, colours):
	fill = p.down(*colours[:3])
	p.path(f"M{x + half - 44} {y + 14}l14 84 36-10-18-78z", fill, colours[3], 5)
	p.path(f"M{x - half} {y - 14}q{half} 30 {2 * half} 0 10 16 2 32q{-half} 34 {-2 * half - 4} 0-8-16 2-32z", fill, colours[3], 5)


class Animal:
	"""`left` and `right` draw its arms at rest, `cheer` both of them raised. `hats` has one for each dress."""

	def fur(self, p, d):
		p.path(d, p.ball(*self.coat[:3]), self.coat[3], 6)

	def limb(self, p, d, width, colour=None):
		p.path(d, line=self.coat[3], width=width + 12)
		p.path(d, line=colour or self.coat[1], width=width)


class Otter(Animal):
	"""Long and supple, leaning on its tail, with a shell in its paws."""
	name, coat, belly = "otter", ("#d9a070", "#a5663a", "#6e3d20", "#40200e"), "#f8e2c0"
	JOINTS = {"tail": (44, -44), "left": (-58, -206), "right": (42, -206), "head": (-8, -250), "hat": (-8, -384)}
	hats = (None, "straw", "bobble")
	trunk = "M-56-268C-72-210-70-170-80-110-90-40-56-10 0-10S92-44 78-116C66-176 50-210 44-268z"

	def tail(self, p):
		self.fur(p, "M40-100C80-56 130-44 176-96 186-40 140 0 80-2 60-2 40-8 20-20z")

	def body(self, p, dress):
		self.fur(p, self.trunk)
		p.path("M-38-256C-50-190-56-150-54-100-52-50-30-30-2-30S52-54 48-108C44-160 30-200 26-256z", self.belly)
		if dress == 2:
			with p.group(clip_path=p.clip(self.trunk)):
				p.path("M-100-104q100 26 200 0V0H-100z", "#2fb8d8", "#0c4a66", 6)
				p.path("".join(disc(x, y, 8) for x, y in ((-52, -66), (-14, -46), (14, -72), (52, -54))), "#fff")
			p.path(self.trunk, line=self.coat[3], width=6)
		for x, turn in ((-50, 12), (44, -12)):
			with p.group(transform=f"translate({x} -16)rotate({-turn})"):
				p.path(disc(0, 0, 38, 17), p.down(*self.coat[1:3]), self.coat[3], 6)
				p.path("M-12 4v10M12 4v10", line=self.coat[3], width=4)
		if dress == 3:
			scarf(p, -6, -244, 62, HUES["red"])

	def left(self, p):
		self.limb(p, "M-58-206Q-84-158-40-150", 27)

	def right(self, p):
		p.path("M-8-128L-44-172Q-40-204-8-206 24-204 28-172z", p.down("#fff", "#ffb8d0", "#f47fb2"), "#9c2a62", 5)
		p.path("M-8-130V-202M-8-130L-28-196M-8-130L12-196", line="#d8609c", width=3)
		self.limb(p, "M42-206Q70-156 22-148", 27)

	def cheer(self, p):
		self.limb(p, "M-56-200Q-112-204-134-250M44-200Q100-204 122-250", 27)

	def head(self, p, mood):
		with p.group(transform="translate(-8 -310)rotate(-6)"):
			for _ in both(p):
				self.fur(p, disc(-88, -30 if mood == "loss" else -46, 21))
				p.path(disc(-90, -30 if mood == "loss" else -46, 9), self.coat[3], opacity=".6")
			self.fur(p, "M0-80C62-80 104-44 106 8 108 54 60 74 0 74S-108 54-106 8C-104-44-62-80 0-80z")
			p.path("M-102 18Q-70-4-34 6 0-14 34 6 70-4 102 18C96 54 56 71 0 71S-96 54-102 18z", self.belly)
			eyes(p, mood, 48, -14, 15)
			blush(p, 72, 24)
			mouth(p, mood, 20, self.coat[3])
			p.path("M0 22C-26 12-22-6 0-6S26 12 0 22z", "#3a1c1c")
			p.path(disc(-5, 1, 6, 3), "#fff", opacity=".7")
			for _ in both(p):
				p.path("M-52 28l-74-8M-52 38l-70 12", line=self.coat[3], width=3)


class Rabbit(Animal):
	"""Small and round on big feet, one ear bent, waving."""
	name, coat, belly = "rabbit", ("#ffffff", "#f4ecf4", "#c4b2d0", "#66507c"), "#ffe3ee"
	JOINTS = {"tail": (62, -52), "left": (-46, -134), "right": (46, -134), "head": (0, -160), "hat": (0, -292)}
	hats = (None, "beret", "flower")
	trunk = "M-40-176C-70-140-82-96-78-62-74-26-40-12 0-12S74-26 78-62C82-96 70-140 40-176z"

	def tail(self, p):
		puffs = "".join(disc(x, y, 15) for x, y in arc_points(88, -54, 19, 7))
		p.path(puffs, line=self.coat[3], width=11).path(puffs + disc(88, -54, 20), "#fff")

	def body(self, p, dress):
		self.fur(p, self.trunk)
		p.path(disc(0, -76, 46, 52), self.belly)
		with p.group(clip_path=p.clip(self.trunk)):
			if dress == 2:
				p.path("M-90-180H90V-62Q0-36-90-62z", "#fff", self.coat[3], 5)
				p.path("".join(f"M-90 {y}q90 26 180 0" for y in (-142, -110, -78)), line="#ef3b66", width=16)
			if dress == 3:
				for _ in both(p):
					p.path("M-90-180H-30L-4-110V-62L-30-44-90-64z", "#3fae9a", "#0c4a44", 5)
				p.path(disc(0, -100, 6) + disc(0, -76, 6), GOLD[1], GOLD[3], 3)
		p.path(self.trunk, line=self.coat[3], width=6)
		if dress == 3:
			p.path("M0-140L-34-158V-120zM0-140L34-158V-120z" + disc(0, -140, 8), "#ef3b66", "#6d0716", 5)
		for _ in both(p):
			self.fur(p, "M-22-8C-14-40-50-48-78-42-116-34-120-4-92-2z")
			p.path("M-92-18v14M-74-18v14", line=self.coat[3], width=4)

	def left(self, p):
		self.limb(p, "M-46-134Q-92-124-112-156", 25)
		p.path(disc(-113, -158, 8), "#ffb8d0")

	def right(self, p):
		p.path("M92-130l-2-34M92-130l22-26M92-130l-20-24", line=LEAF[2], width=10)
		p.path("M74-132Q92-146 108-128L78-40z", p.across("#ffb060", "#f07018"), "#8a3608", 5)
		self.limb(p, "M46-134Q66-104 84-102", 25)

	def cheer(self, p):
		for _ in both(p):
			self.limb(p, "M-50-128Q-100-134-120-176", 25)
			p.path(disc(-120, -177, 8), "#ffb8d0")

	def head(self, p, mood):
		def ear(transform, d="M-14 0C-40-50-36-128 0-140 36-128 40-50 14 0z", inner="M-4-16C-18-54-16-104 0-116 16-104 18-54 4-16z"):
			with p.group(transform=transform):
				self.fur(p, d)
				p.path(inner, "#ffb0cc")

		if mood == "loss":
			for _ in both(p):
				ear("translate(-56 -280)rotate(-142)scale(.94)")
		else:
			ear("translate(-36 -286)rotate(-10)")
			if mood == "joy":
				ear("translate(36 -286)rotate(14)")
			else:
				ear("translate(36 -286)rotate(14)", "M-14 0C-36-40-34-88-8-104 14-112 36-70 14 0z", "M-4-16C-16-44-14-74-2-84 12-70 14-44 4-16z")
				self.fur(p, "M50-388C76-408 122-380 130-338 98-330 64-350 50-388z")
		self.fur(p, "M0-304C50-304 76-270 82-238 104-220 102-152 0-152S-104-220-82-238C-76-270-50-304 0-304z")
		eyes(p, mood, 38, -230, 15)
		blush(p, 62, -198)
		mouth(p, mood, -203, self.coat[3], True)
		p.path("M0-201Q-18-214-8-218H8Q18-214 0-201z", "#ff7fa8", self.coat[3], 3)


class Fox(Animal):
	"""Sits upright on dark paws, its great tail raised beside it."""
	name, coat, belly = "fox", ("#ffb870", "#f27a26", "#b84a10", "#642406"), "#fff6e6"
	JOINTS = {"tail": (-56, -36), "left": (-24, -150), "right": (34, -150), "head": (6, -200), "hat": (12, -334)}
	hats = (None, "stars", "crown")

	def tail(self, p):
		d = "M-30-10C-130 6-196-56-186-144-180-200-156-236-170-282-104-256-74-196-80-140-82-104-66-76-30-66z"
		self.fur(p, d)
		with p.group(clip_path=p.clip(d)):
			p.path("M-200-150l34-26 10 26 22-34 16 22 16-32 40 14V-300H-200z", self.belly)
		p.path(d, line=self.coat[3], width=6)

	def body(self, p, dress):
		cloth = {2: ("#6a6ae0", "#3c3aa8", "#24226c", "#12103c"), 3: HUES["green"]}.get(dress)
		if cloth:
			p.path("M-34-206C-80-160-100-100-104-56Q4-20 114-56C110-100 90-160 46-206z", p.down(*cloth[:3]), cloth[3], 6)
			for x, y in ((-78, -106), (88, -106), (-58, -148), (68, -148)):
				star(p, x, y, 11, ("#fff2a0", "#ffc61a"), "#ffc61a", 1)
		for x in (-46, 56):
			self.fur(p, disc(x, -50, 42, 44))
			p.path(disc(x * 1.3, -13, 30, 13), "#4a2414", "#24100a", 5)
		self.fur(p, "M-34-214C-50-160-70-70-44-24Q5-2 54-24C80-70 60-160 46-214z")
		p.path("M-30-210Q-38-150-16-120l8 8 13 26 13-26 8-8Q50-150 42-210z", self.belly)
		if cloth:
			p.path("M-40-200q46 34 92 0", line=cloth[1], width=16)
			star(p, 6, -178, 20, ("#fff2a0", "#ffc61a"), "#8d4a00", 4)

	def leg(self, p, x, foot):
		p.path(f"M{x} -128L{foot} -24", line=self.coat[3], width=36).path(f"M{x} -140L{foot} -24", line=self.coat[1], width=26)
		p.path(f"M{foot} -62V-24", line="#4a2414", width=27)
		p.path(disc(foot, -14, 21, 13), "#4a2414", "#24100a", 5)

	def left(self, p):
		self.leg(p, -24, -18)

	def right(self, p):
		self.leg(p, 34, 28)

	def cheer(self, p):
		self.limb(p, "M-32-140Q-80-138-102-176M42-140Q92-134 116-168", 25)
		p.path(disc(-104, -180, 18) + disc(118, -172, 18), "#4a2414", "#24100a", 5)

	def head(self, p, mood):
		with p.group(transform="translate(8 -262)rotate(7)"):
			for _ in both(p):
				with p.group(transform="rotate(-42 -52 -46)" if mood == "loss" else None):
					self.fur(p, "M-88-20C-102-70-98-116-84-142-52-124-28-96-16-66z")
					p.path("M-76-44C-84-74-82-98-78-114-60-100-48-84-40-66z", "#5a2412")
			d = "M0-78C50-78 84-56 92-14L124 10 102 18 116 38C80 46 44 74 0 76-44 74-80 46-116 38L-102 18-124 10-92-14C-84-56-50-78 0-78z"
			self.fur(p, d)
			with p.group(clip_path=p.clip(d)):
				p.path("M-130 4Q-50-6-14 22H14Q50-6 130 4V90H-130z", self.belly)
			p.path(d, line=self.coat[3], width=6)
			eyes(p, mood, 44, -12, 14)
			if mood == "calm":
				for _ in both(p):
					p.path("M-28-22Q-44-34-66-24", line=INK, width=6)
			mouth(p, mood, 30, self.coat[3])
			p.path("M0 32C-20 24-18 10 0 10S20 24 0 32z", INK)


class Owl(Animal):
	"""One round egg of feathers, perched on a log."""
	name, coat, belly = "owl", ("#c8b0f8", "#8a6cd8", "#54399c", "#2e1e5c"), "#f2eaff"
	JOINTS = {"tail": (50, -84), "left": (-92, -204), "right": (92, -204), "head": (0, -200), "hat": (0, -340)}
	hats = (None, "explorer", "sailor")
	trunk = "M-88-250C-122-180-116-54 0-54S122-180 88-250z"

	def tail(self, p):
		for turn in (-84, -62, -40):
			p.path("M0 0Q24 56 0 92-24 56 0 0z", p.down(*self.coat[1:3]), self.coat[3], 5, transform=f"translate(56 -92)rotate({turn})")

	def perch(self, p):
		p.path("M-110-30l-34-44", line=WOOD[3], width=13).path("M-140-68q-34-4-34-36 34 0 34 36z", LEAF[1], LEAF[3], 5)
		p.path(box(-122, -54, 240, 52, 22), p.down(*WOOD[:3]), WOOD[3], 6)
		p.path(disc(104, -28, 18, 26), "#f5d3a0", WOOD[3], 6).path(disc(104, -28, 7, 11) + "M-96-22h50M10-16h50", line=WOOD[2], width=4)

	def body(self, p, dress):
		self.fur(p, self.trunk)
		p.path(disc(0, -136, 66, 70), self.belly)
		for y, count in ((-150, 4), (-124, 3), (-98, 2)):
			p.path(f"M{-count * 12} {y}" + "q12 16 24 0" * count, line=self.coat[1], width=5)
		if dress == 2:
			p.path("M84-206L-52-104", line=WOOD[3], width=17).path("M84-206L-52-104", line=WOOD[1], width=9)
			p.path(box(-84, -126, 64, 52, 12), p.down(*WOOD[:3]), WOOD[3], 5).path("M-84-108q32 18 64 0", line=WOOD[3], width=4)
		if dress == 3:
			p.path("M-96-206L0-140 96-206z", "#2458b8", "#0b2a60", 5).path("M-70-200L0-153 70-200", line="#fff", width=5)
			p.path("M0-146l-22 40 22-10 22 10z", "#ef3b36", "#6d0716", 5)
		for _ in both(p):
			for line, width in (("#7a4000", 19), ("#ffb52e", 11)):
				p.path("M-52-60l-4 18M-38-60v22M-24-60l4 18", line=line, width=width)

	def left(self, p):
		self.fur(p, "M-88-216C-136-206-146-140-126-84l14-20 6 16 10-24 8 8C-76-140-70-190-88-216z")
		p.path("M-120-160q10 14 22 0M-122-132q10 14 22 0", line=self.coat[3], width=4, opacity=".5")

	def right(self, p):
		with p.group(transform="scale(-1 1)"):
			self.left(p)

	def cheer(self, p):
		for _ in both(p):
			with p.group(transform="rotate(100 -88 -196)"):
				self.left(p)

	def head(self, p, mood):
		tuft = -330 if mood == "loss" else -384
		self.fur(p, f"M0-338Q40-338 62-342L116 {tuft}Q116-330 104-306C126-240 100-180 0-180S-126-240-104-306Q-116-330-116 {tuft}L-62-342Q-40-338 0-338z")
		p.path("M0-286C-24-326-98-318-98-258S-30-196 0-212C30-196 98-198 98-258S24-326 0-286z", self.belly, self.coat[2], 4)
		eyes(p, mood, 48, -256, 21, "#ffc42e")
		if mood == "joy":
			p.path("M-15-228q15 46 30 0z", "#8a1c2c", "#6a3a04", 5)
		p.path("M0-250L16-234 0-212-16-234z", p.down("#ffd970", "#f08a1e"), "#6a3a04", 5)


ANIMALS = {animal.name: animal for animal in (Otter(), Rabbit(), Fox(), Owl())}
