/*
 * Small values for places and colours, passed by copy. The arithmetic works member by member and
 * returns a new value. A Vec2 turns into a Vec3 without a cast, at depth 0 unless one is given,
 * and Flat drops the depth again.
 */
#pragma once

// Places, directions and colours. Single precision throughout: exact comparisons decide whether something has arrived.

#include <cmath>
#include <numbers>

struct Vec2
{
	float x = 0;
	float y = 0;

	bool operator==(const Vec2&) const = default;
	Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
	Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
	Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
	Vec2 operator*(float f) const { return {x * f, y * f}; }
	Vec2& operator+=(Vec2 b) { return *this = *this + b; }
	float Length() const { return std::hypot(x, y); }
	// In degrees: 0 is to the right, 90 up.
	float Angle() const { return std::atan2(y, x) * 180 / std::numbers::pi_v<float>; }
};

// y points up; z is the depth, smaller is nearer to the player.
struct Vec3
{
	float x = 0;
	float y = 0;
	float z = 0;

	Vec3() = default;
	Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
	Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}
	Vec2 Flat() const { return {x, y}; }

	bool operator==(const Vec3&) const = default;
	Vec3 operator+(Vec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
	Vec3 operator-(Vec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
	Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
	Vec3& operator+=(Vec3 b) { return *this = *this + b; }
	float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

struct Color
{
	float r = 1;
	float g = 1;
	float b = 1;
	float a = 1;

	bool operator==(const Color&) const = default;
	// Alpha is multiplied too: 0.5 on 0.5 leaves 0.25.
	Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
	Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

template <class T>
T Mix(T from, T to, float part)
{
	// `part` is not clamped: from 2 to 6, 0.25 gives 3 and 1.5 gives 8. At 1, rounding may miss
	// `to` slightly, which matters for exact comparisons.
	return from + (to - from) * part;
}
inline Color Mix(Color from, Color to, float part)
{
	// Two colours need this overload, since Color has no plus or minus for the template.
	return {Mix(from.r, to.r, part), Mix(from.g, to.g, part), Mix(from.b, to.b, part), Mix(from.a, to.a, part)};
}
