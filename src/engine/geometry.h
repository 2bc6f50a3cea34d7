#pragma once

#include <cmath>
#include <cstdint>
#include <numbers>

constexpr float pi = std::numbers::pi_v<float>;
constexpr float radiansPerDegree = 0.017453292519943295f;

// Adds degrees to an angle and keeps it within one full turn, because a large float cannot hold small steps.
inline float TurnOn(float angle, float degrees) { return std::fmod(angle + degrees, 360.0f); }

struct Vec2 {
    float x = 0, y = 0;

    Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
    // The vector's direction in degrees: 0 along x, 90 along y.
    float Angle() const { return std::atan2(y, x) * 57.29577951308232f; }
};

// The smaller (or larger) value of each coordinate.
inline Vec2 Least(Vec2 a, Vec2 b) { return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y}; }
inline Vec2 Greatest(Vec2 a, Vec2 b) { return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y}; }

struct Vec3 {
    float x = 0, y = 0, z = 0;

    Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec2 Flat() const { return {x, y}; }
};

// An upright rectangle; `position` is its corner with the smallest coordinates.
struct Rect {
    Vec2 position, size;

    bool operator==(const Rect&) const = default;
    bool Contains(Vec2 point) const {
        return point.x >= position.x && point.y >= position.y && point.x < position.x + size.x &&
               point.y < position.y + size.y;
    }
    Vec2 Center() const { return position + size * 0.5f; }
    Vec2 End() const { return position + size; }  // the corner with the largest coordinates
    // The same rectangle with every side moved inwards.
    Rect Inset(float by) const { return {position + Vec2{by, by}, size - Vec2{by, by} * 2}; }
    // The part that both rectangles cover. If they do not meet, it has no area.
    Rect Overlap(const Rect& other) const {
        const Vec2 begin = Greatest(position, other.position);
        return {begin, Greatest(Least(End(), other.End()) - begin, {})};
    }
};

// Straight alpha: the colour channels are not multiplied by it.
struct Color {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;

    // Color::Hex(0x4A548C) is opaque.
    static constexpr Color Hex(std::uint32_t rgb, float alpha = 1) {
        return {static_cast<std::uint8_t>(rgb >> 16), static_cast<std::uint8_t>(rgb >> 8),
                static_cast<std::uint8_t>(rgb), static_cast<std::uint8_t>(alpha * 255 + 0.5f)};
    }
    constexpr Color WithAlpha(float alpha) const {
        return {r, g, b, static_cast<std::uint8_t>(alpha * 255 + 0.5f)};
    }
    bool operator==(const Color&) const = default;
};

// Multiplies two colours channel by channel, as a tint colours a picture.
constexpr Color operator*(Color left, Color right) {
    auto channel = [](int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
    return {channel(left.r, right.r), channel(left.g, right.g), channel(left.b, right.b),
            channel(left.a, right.a)};
}

// Returns a colour between `from` (part 0) and `to` (part 1).
inline Color Mix(Color from, Color to, float part) {
    const auto channel = [part](std::uint8_t a, std::uint8_t b) {
        return static_cast<std::uint8_t>(static_cast<float>(a) + static_cast<float>(b - a) * part + 0.5f);
    };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}

// Moves, turns and stretches points: x' = xx*x + xy*y + x0, y' = yx*x + yy*y + y0.
struct Affine {
    float xx = 1, xy = 0, yx = 0, yy = 1, x0 = 0, y0 = 0;

    // `angle` in degrees, counter-clockwise where y points up.
    static Affine From(Vec2 position, float angle, Vec2 scale) {
        if (angle == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
        const float radians = angle * radiansPerDegree;
        const float c = std::cos(radians), s = std::sin(radians);
        return {c * scale.x, -s * scale.y, s * scale.x, c * scale.y, position.x, position.y};
    }
    Vec2 operator*(Vec2 point) const {
        return {xx * point.x + xy * point.y + x0, yx * point.x + yy * point.y + y0};
    }
    // Applies `inner` first, then this one: parent * child.
    Affine operator*(const Affine& inner) const {
        return {xx * inner.xx + xy * inner.yx,      xx * inner.xy + xy * inner.yy,
                yx * inner.xx + yy * inner.yx,      yx * inner.xy + yy * inner.yy,
                xx * inner.x0 + xy * inner.y0 + x0, yx * inner.x0 + yy * inner.y0 + y0};
    }
    // How much larger an area becomes; below 0 if the transform mirrors.
    float Determinant() const { return xx * yy - xy * yx; }
    // Returns the identity for a flattened transform (scale 0), which has no inverse.
    Affine Inverse() const {
        const float determinant = Determinant();
        if (determinant == 0) return {};
        const float f = 1 / determinant;
        return {yy * f, -xy * f, -yx * f, xx * f, (xy * y0 - yy * x0) * f, (yx * x0 - xx * y0) * f};
    }
};
