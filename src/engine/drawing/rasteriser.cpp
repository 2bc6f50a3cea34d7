#include "engine/drawing/rasteriser.h"

#define SIMDE_ENABLE_NATIVE_ALIASES  // allows the usual names of SSE2 functions, even on phones
#include <simde/x86/sse2.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <ranges>
#include <span>
#include <thread>

#include "engine/drawing/texture_rows.h"
#include "engine/drawing/textures.h"

// The quads are drawn from front to back, each under what is already there, so that nothing is calculated
// where the picture is already opaque. In a crowd, that is nine pixels in ten.
//
// Every quad is drawn row by row (texture_rows.h). Colours are multiplied by their alpha throughout.

namespace {

constexpr int bandHeight = 48;  // rows that one thread draws at a time
constexpr int fixedOne = 1 << 16;

// A quad or half of one, in pixels of the target.
struct Piece {
    Vec2 corners[4];
    int cornerCount;
    int top, bottom;  // rows
    int left, right;  // columns, limited by its clip
    bool isUpright;   // all its rows go from `left` to `right`
    const Bitmap* texture;
    double u, v, ux, uy, vx, vy;  // texel at the target's corner, and how it changes along x and y
    std::uint32_t color;
    bool hides;  // whether it is upright and has one opaque colour, like the middle of every panel
};

// --- Pieces ---

int ToFixed(double value) { return _mm_cvtsd_si32(_mm_set_sd(value * fixedOne)); }  // rounds

// Returns the first pixel whose centre is not before this place. Rounds up by hand, because calling the
// library would be slower.
int FindFirstCentre(float place) {
    const float centre = std::clamp(place, -1e6f, 1e6f) - 0.5f;
    const int whole = static_cast<int>(centre);
    return whole + (static_cast<float>(whole) < centre);
}

// Finds the columns whose centres are within the piece in this row.
void FindSpan(const Piece& piece, int y, int& begin, int& end) {
    const float middle = static_cast<float>(y) + 0.5f;
    float left = 1e9f, right = -1e9f;
    for (int before = piece.cornerCount - 1, i = 0; i < piece.cornerCount; before = i++) {
        Vec2 from = piece.corners[before], to = piece.corners[i];
        // Always go from top to bottom: then neighbours calculate exactly the same edge, without gaps or
        // overlaps.
        if (from.y > to.y) std::swap(from, to);
        if (middle < from.y || middle >= to.y) continue;
        const float x = from.x + (to.x - from.x) * ((middle - from.y) / (to.y - from.y));
        left = std::min(left, x), right = std::max(right, x);
    }
    begin = std::max(piece.left, FindFirstCentre(left));
    end = std::min(piece.right, FindFirstCentre(right));
}

struct Columns {
    int begin = 0, end = 0;
};

// Whether four neighbouring pixels are opaque.
bool AreOpaque(const std::uint32_t* pixels) {
    const __m128i four = _mm_loadu_si128(reinterpret_cast<const __m128i*>(pixels));
    return _mm_movemask_epi8(_mm_cmpeq_epi32(_mm_srli_epi32(four, 24), _mm_set1_epi32(255))) == 0xFFFF;
}

// Returns the columns without the opaque pixels at both ends.
Columns FindUncovered(const std::uint32_t* row, Columns columns) {
    auto [begin, end] = columns;
    while (begin + 4 <= end && AreOpaque(row + begin)) begin += 4;
    while (begin + 4 <= end && AreOpaque(row + end - 4)) end -= 4;
    const bool isCovered = end - begin < 4 && end >= 4 && AreOpaque(row + end - 4);
    return {begin, isCovered ? begin : end};
}

void DrawPiece(const Piece& piece, Bitmap& target, int firstRow, int lastRow, Columns within) {
    within = {std::max(within.begin, piece.left), std::min(within.end, piece.right)};
    if (within.begin >= within.end) return;
    const Bitmap& texture = *piece.texture;
    const int ux = ToFixed(piece.ux), vx = ToFixed(piece.vx);
    for (int y = std::max(piece.top, firstRow); y < std::min(piece.bottom, lastRow); ++y) {
        const Columns open = FindUncovered(target.Row(y), within);
        if (open.begin >= open.end) continue;
        int begin = piece.left, end = piece.right;
        if (!piece.isUpright) FindSpan(piece, y, begin, end);
        begin = std::max(begin, open.begin), end = std::min(end, open.end);
        if (begin >= end) continue;
        const double x = begin + 0.5, row = y + 0.5;
        // The centres of texels are at halves, like those of pixels.
        const int u = ToFixed(piece.u + piece.ux * x + piece.uy * row - 0.5);
        const int v = ToFixed(piece.v + piece.vx * x + piece.vy * row - 0.5);
        DrawRow({target.Row(y) + begin, end - begin, (lastRow - y) * target.width - begin}, texture,
                {u, v, ux, vx}, piece.color);
    }
}

// Skips everything that a panel hides in all rows of the band: an open window hides most of the main screen.
void DrawBand(const std::vector<Piece>& pieces, Bitmap& target, int firstRow, int lastRow) {
    std::fill_n(target.Row(firstRow), (lastRow - firstRow) * target.width, 0);
    Columns hidden;
    for (const Piece& piece : std::views::reverse(pieces)) {
        if (piece.top >= lastRow || piece.bottom <= firstRow) continue;
        DrawPiece(piece, target, firstRow, lastRow, {0, hidden.begin});
        DrawPiece(piece, target, firstRow, lastRow, {hidden.end, target.width});
        const bool hidesMore = piece.hides && piece.right - piece.left > hidden.end - hidden.begin;
        if (hidesMore && piece.top <= firstRow && piece.bottom >= lastRow) hidden = {piece.left, piece.right};
    }
}

// If the piece shows the same place of its texture everywhere, returns the colour there.
std::optional<std::uint32_t> FindOnlyTexel(const Piece& piece) {
    if (piece.ux != 0 || piece.uy != 0 || piece.vx != 0 || piece.vy != 0) return {};
    return MixTexels(*piece.texture, ToFixed(piece.u - 0.5), ToFixed(piece.v - 0.5));
}

// Works out from three corners which place in the texture belongs to each pixel of the target. Returns false
// if the piece has no area.
bool FindGradients(Piece& piece, const Vertex& a, const Vertex& b, const Vertex& c, Vec2 pixels) {
    const Vec2 size = {static_cast<float>(piece.texture->width), static_cast<float>(piece.texture->height)};
    const double bx = (b.position.x - a.position.x) * pixels.x, by = (b.position.y - a.position.y) * pixels.y;
    const double cx = (c.position.x - a.position.x) * pixels.x, cy = (c.position.y - a.position.y) * pixels.y;
    const double area = bx * cy - by * cx;
    if (std::abs(area) < 1e-6) return false;
    const auto gradient = [&](double atA, double atB, double atC, double& origin, double& x, double& y) {
        x = ((atB - atA) * cy - (atC - atA) * by) / area;
        y = ((atC - atA) * bx - (atB - atA) * cx) / area;
        origin = atA - x * a.position.x * pixels.x - y * a.position.y * pixels.y;
    };
    gradient(a.uv.x * size.x, b.uv.x * size.x, c.uv.x * size.x, piece.u, piece.ux, piece.uy);
    gradient(a.uv.y * size.y, b.uv.y * size.y, c.uv.y * size.y, piece.v, piece.vx, piece.vy);
    return true;
}

class PieceMaker {
public:
    PieceMaker(const DrawList& list, const Bitmap& target) : list(list), target(target) {
        const Vec2 screen = list.clips[0].size;
        pixels = {static_cast<float>(target.width) / screen.x, static_cast<float>(target.height) / screen.y};
        pieces.reserve(list.quads.size());
    }

    std::vector<Piece> Make() {
        for (const Quad& quad : list.quads) {
            const auto& c = quad.corners;
            const Vec2 skew = c[0].position + c[2].position - c[1].position - c[3].position;
            if (std::abs(skew.x) + std::abs(skew.y) < 0.01f) {
                Add(quad, {0, 1, 2, 3}, 4);
            } else {
                Add(quad, {0, 1, 2}, 3);
                Add(quad, {0, 2, 3}, 3);
            }
        }
        return std::move(pieces);
    }

private:
    void Add(const Quad& quad, std::array<int, 4> corners, int count) {
        Piece piece;
        piece.cornerCount = count;
        piece.texture = &GetTexture(quad.texture).image;
        piece.color = ToPixel(quad.color);
        for (int i = 0; i < count; ++i) {
            const Vec2 position = quad.corners[corners[i]].position;
            piece.corners[i] = {position.x * pixels.x, position.y * pixels.y};
        }
        const Vec2* corner = piece.corners;
        piece.isUpright = count == 4 && corner[0].x == corner[3].x && corner[1].x == corner[2].x &&
                          corner[0].y == corner[1].y && corner[2].y == corner[3].y;
        if (!FindRowsAndColumns(piece, list.clips[quad.clip])) return;
        if (!FindGradients(piece, quad.corners[corners[0]], quad.corners[corners[1]],
                           quad.corners[corners[2]], pixels))
            return;
        const std::optional<std::uint32_t> only = FindOnlyTexel(piece);
        if (only == 0) return;  // clear, like the middle of an outline
        piece.hides = piece.isUpright && only && (*only & piece.color) >> 24 == 255;
        pieces.push_back(piece);
    }

    // Finds the rows and columns that the piece can reach, so that it is skipped where all of them are
    // hidden. Returns false if there are none.
    bool FindRowsAndColumns(Piece& piece, const Rect& clip) const {
        const auto edge = [](float value, int limit) {
            return std::clamp(static_cast<int>(std::lround(value)), 0, limit);
        };
        piece.left = edge(clip.position.x * pixels.x, target.width);
        piece.right = edge(clip.End().x * pixels.x, target.width);
        piece.top = edge(clip.position.y * pixels.y, target.height);
        piece.bottom = edge(clip.End().y * pixels.y, target.height);

        float top = 1e6f, bottom = -1e6f, left = 1e6f, right = -1e6f;
        for (const Vec2 corner : std::span(piece.corners, piece.cornerCount)) {
            top = std::min(top, corner.y), bottom = std::max(bottom, corner.y);
            left = std::min(left, corner.x), right = std::max(right, corner.x);
        }
        // Written so that it also refuses corners that are not numbers.
        if (!(bottom > top && right > static_cast<float>(piece.left) &&
              left < static_cast<float>(piece.right)))
            return false;

        // An upright piece has exactly the pixels whose centres it covers; others are limited row by row.
        const auto begin = [&](float place) {
            return piece.isUpright ? FindFirstCentre(place)
                                   : static_cast<int>(std::floor(std::max(place, 0.0f)));
        };
        const auto end = [&](float place) {
            return piece.isUpright ? FindFirstCentre(place)
                                   : static_cast<int>(std::ceil(std::min(place, 1e6f)));
        };
        piece.top = std::max(piece.top, begin(top));
        piece.bottom = std::min(piece.bottom, end(bottom));
        piece.left = std::max(piece.left, begin(left));
        piece.right = std::min(piece.right, end(right));
        return piece.top < piece.bottom && piece.left < piece.right;
    }

    const DrawList& list;
    const Bitmap& target;
    Vec2 pixels;  // of the target per screen unit
    std::vector<Piece> pieces;
};

// --- Threads ---

// Threads that sleep between frames. Each draws the next free band until none is left.
class Crew {
public:
    explicit Crew(int count) {
        for (int i = 1; i < count; ++i) threads.emplace_back([this] { Help(); });
    }
    ~Crew() {
        {
            const std::lock_guard lock(mutex);
            ends = true;
        }
        wakeUp.notify_all();
        for (std::thread& thread : threads) thread.join();
    }

    template <class Work>
    void Share(int bandCount, const Work& work) {
        if (bandCount == 1) return work(0);  // faster than waking the other threads
        const std::function<void(int)> task = [&](int band) { work(band); };
        {
            const std::lock_guard lock(mutex);
            current = &task;
            bands = bandCount;
            next = 0;
            busy = static_cast<int>(threads.size());
            ++round;
        }
        wakeUp.notify_all();
        TakeBands(task);
        std::unique_lock lock(mutex);
        done.wait(lock, [&] { return busy == 0; });
    }

private:
    void TakeBands(const std::function<void(int)>& task) {
        for (int band = next++; band < bands; band = next++) task(band);
    }
    void Help() {
        int seenRound = 0;
        std::unique_lock lock(mutex);
        while (true) {
            wakeUp.wait(lock, [&] { return ends || round != seenRound; });
            if (ends) return;
            seenRound = round;
            lock.unlock();
            TakeBands(*current);
            lock.lock();
            if (--busy == 0) done.notify_one();
        }
    }

    std::vector<std::thread> threads;
    std::mutex mutex;
    std::condition_variable wakeUp, done;
    const std::function<void(int)>* current = nullptr;
    std::atomic<int> next = 0;
    int bands = 0, busy = 0, round = 0;
    bool ends = false;
};

std::unique_ptr<Crew> crew;

}  // namespace

void SetDrawingThreads(int count) { crew = std::make_unique<Crew>(std::max(1, count)); }

void Rasterize(const DrawList& list, Bitmap& target) {
    if (!crew) SetDrawingThreads(std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, 8));
    const std::vector<Piece> pieces = PieceMaker(list, target).Make();
    crew->Share((target.height + bandHeight - 1) / bandHeight, [&](int band) {
        DrawBand(pieces, target, band * bandHeight, std::min(target.height, (band + 1) * bandHeight));
    });
}
