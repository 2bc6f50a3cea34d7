#include "engine/drawing/pictures.h"

#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <deque>
#include <filesystem>
#include <fstream>
#include <functional>
#include <future>
#include <limits>
#include <map>
#include <memory>
#include <sstream>
#include <string>

#include "engine/art_files.h"
#include "engine/drawing/sharpness.h"
#include "engine/drawing/svg.h"
#include "engine/drawing/textures.h"
#include "platform/log.h"

namespace {

constexpr float largePicture = 1e5f;            // pixels; another thread draws larger copies in advance
constexpr std::uint64_t unseenPaintings = 600;  // frames out of sight, after which a large copy may be freed
constexpr float largestGlow = 300;              // pixels across; larger glows look the same when stretched
constexpr std::size_t mostFixedPages = 3;
// 60 MB, of which a street takes 45. Above that, large copies are freed as soon as they are out of sight.
constexpr std::size_t mostLargePixels = 15'000'000;

struct Drawn {
    Bitmap image;
    Vec2 corner;
};

// One group of a drawing, with its copies in several sizes.
struct SharpPicture {
    const SvgDrawing* drawing;
    std::string group;
    float fixedScale = 0;  // if set, there is a single copy for all sizes
    float largestScale = std::numeric_limits<float>::max();
    SharpSizes sizes;
    struct Copy {
        Picture picture;
        std::uint64_t lastPainting;
    };
    std::vector<Copy> copies;  // in the same order as in `sizes`

    // A copy that another thread draws before it comes into view.
    std::future<Drawn> ahead;
    float aheadScale = 0;

    Drawn Draw(float scale) const {
        Drawn drawn;
        drawn.image = drawing->Rasterize(group, scale, drawn.corner);
        return drawn;
    }
};

struct Library {
    std::map<std::string, std::unique_ptr<SvgDrawing>, std::less<>> drawings;
    std::map<std::pair<std::string, float>, Picture> pictures;
    std::deque<SharpPicture> sharpPictures = std::deque<SharpPicture>(1);  // entry 0 stays unused
};

Library& TheLibrary() {
    static auto& library = *new Library;
    return library;
}

const SvgDrawing* FindDrawing(std::string_view name) {
    auto& drawings = TheLibrary().drawings;
    if (const auto found = drawings.find(name); found != drawings.end()) return found->second.get();
    const std::string path = FindArtFile(fmt::format("{}.svg", name));
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    if (!file) LogError(fmt::format("{}: cannot be read", path));
    auto& drawing = drawings[std::string(name)];
    if (file) drawing = std::make_unique<SvgDrawing>(text.str(), path);
    return drawing.get();
}

Picture MakePicture(const SvgDrawing& drawing, float scale, Drawn drawn, AtlasKind kind) {
    Picture picture;
    picture.drawing = drawing.area;
    picture.scale = scale;
    if (drawn.image.pixels.empty()) return picture;
    const int width = drawn.image.width, height = drawn.image.height;
    const AtlasPlace place = AddToAtlas(std::move(drawn.image), kind);
    const Bitmap& atlas = GetTexture(place.texture).image;
    // Divide rather than multiply by the reciprocal, so that the far edge of a texture is exactly 1.
    const auto toUv = [&](int x, int y) -> Vec2 {
        return {static_cast<float>(x) / static_cast<float>(atlas.width),
                static_cast<float>(y) / static_cast<float>(atlas.height)};
    };
    picture.texture = place.texture;
    picture.uvMin = toUv(place.x, place.y);
    picture.uvMax = toUv(place.x + width, place.y + height);
    picture.box = {drawn.corner, Vec2{static_cast<float>(width), static_cast<float>(height)} * (1 / scale)};
    return picture;
}

Picture MakePicture(const SvgDrawing& drawing, std::string_view group, float scale) {
    Drawn drawn;
    drawn.image = drawing.Rasterize(group, scale, drawn.corner);
    return MakePicture(drawing, scale, std::move(drawn), AtlasKind::Lasting);
}

bool IsWholeTexture(const Picture& picture) {
    return picture.uvMin == Vec2{0, 0} && picture.uvMax == Vec2{1, 1};
}

void ForgetCopies(const std::function<bool(const SharpPicture::Copy&)>& goes) {
    for (SharpPicture& sharp : TheLibrary().sharpPictures) {
        for (int i = static_cast<int>(sharp.copies.size()) - 1; i >= 0; --i) {
            if (!goes(sharp.copies[i])) continue;
            sharp.copies.erase(sharp.copies.begin() + i);
            sharp.sizes.Forget(i);
        }
    }
}

void ForgetCopiesOn(TextureId texture) {
    ForgetCopies([texture](const SharpPicture::Copy& copy) { return copy.picture.texture == texture; });
}

void Vacate(AtlasKind kind, TextureId page) {
    for (SharpPicture& sharp : TheLibrary().sharpPictures) {
        for (auto& [picture, lastPainting] : sharp.copies) {
            if (picture.texture == page && lastPainting == CountPaintings())
                MoveToOtherPage(kind, picture.texture, picture.uvMin, picture.uvMax);
        }
    }
    ForgetCopiesOn(page);
}

// Frees large copies that have been out of sight for long, like those of places that the player has left.
// Large copies have textures of their own.
void FreeUnseen() {
    ForgetCopies([](const SharpPicture::Copy& copy) {
        if (copy.lastPainting + unseenPaintings > CountPaintings() || !IsWholeTexture(copy.picture))
            return false;
        RemoveTexture(copy.picture.texture);
        return true;
    });
}

// While there are too many large copies, frees the one that has been out of sight for longest.
void LimitLargeCopies() {
    for (;;) {
        std::size_t pixels = 0;
        const SharpPicture::Copy* oldest = nullptr;
        for (const SharpPicture& sharp : TheLibrary().sharpPictures) {
            for (const SharpPicture::Copy& copy : sharp.copies) {
                if (!IsWholeTexture(copy.picture)) continue;
                pixels += GetTexture(copy.picture.texture).image.pixels.size();
                if (!oldest || copy.lastPainting < oldest->lastPainting) oldest = &copy;
            }
        }
        if (pixels <= mostLargePixels || oldest->lastPainting == CountPaintings()) return;
        RemoveTexture(oldest->picture.texture);
        ForgetCopiesOn(oldest->picture.texture);
    }
}

SharesInSight MeasureSharesInSight() {
    SharesInSight shares;
    for (const SharpPicture& sharp : TheLibrary().sharpPictures) {
        for (const auto& [picture, lastPainting] : sharp.copies) {
            const Vec2 part = picture.uvMax - picture.uvMin;
            if (lastPainting == CountPaintings()) shares[picture.texture] += part.x * part.y;
        }
    }
    return shares;
}

const Picture& AddCopy(SharpPicture& sharp, std::uint32_t sharpness, float scale) {
    const bool isReady = sharp.ahead.valid() && sharp.aheadScale == scale;
    const AtlasKind kind = sharp.fixedScale > 0 ? AtlasKind::FixedCopies : AtlasKind::SharpCopies;
    Picture made = MakePicture(*sharp.drawing, scale, isReady ? sharp.ahead.get() : sharp.Draw(scale), kind);
    made.sharpness = sharpness;
    if (IsWholeTexture(made)) FreeUnseen();
    sharp.sizes.AddMade(scale);
    return sharp.copies.emplace_back(made, CountPaintings()).picture;
}

// Adds the copies that another thread has drawn, even if they have not come into view after all: until then,
// they do not count towards the limits and cannot be freed.
void TakeInWhatWasDrawnAhead() {
    std::uint32_t sharpness = 0;
    for (SharpPicture& sharp : TheLibrary().sharpPictures) {
        if (sharp.ahead.valid() && sharp.ahead.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            AddCopy(sharp, sharpness, sharp.aheadScale);
        ++sharpness;
    }
}

Picture LoadPicture(std::string_view name, float scale) {
    const std::size_t slash = name.rfind('/');  // drawings may be in folders
    const SvgDrawing* drawing = FindDrawing(name.substr(0, slash));
    if (!drawing) return {};
    const std::string_view group = slash == std::string_view::npos ? "" : name.substr(slash + 1);
    if (!drawing->Has(group)) {
        LogError(fmt::format("{}.svg: there is no group \"{}\"", name.substr(0, slash), group));
        return {};
    }
    auto& sharpPictures = TheLibrary().sharpPictures;
    const auto sharpness = static_cast<std::uint32_t>(sharpPictures.size());
    sharpPictures.push_back({drawing, std::string(group), scale});
    if (scale > 0) return AddCopy(sharpPictures.back(), sharpness, scale);
    // The copies are made later, when the painter knows their sizes.
    Picture picture;
    picture.drawing = drawing->area;
    picture.box = drawing->FindBounds(group);
    picture.sharpness = sharpness;
    if (!picture.IsEmpty() && drawing->IsGlow(group))
        sharpPictures.back().largestScale = largestGlow / picture.box.size.x;
    return picture;
}

}  // namespace

const Picture& FindPicture(std::string_view name, float scale) {
    auto& pictures = TheLibrary().pictures;
    const std::pair key(std::string(name), scale);
    const auto found = pictures.find(key);
    return found != pictures.end() ? found->second : pictures[key] = LoadPicture(name, scale);
}

bool HasPicture(std::string_view name) {
    const std::size_t slash = name.rfind('/');
    if (slash == name.npos) return false;
    const std::string_view file = name.substr(0, slash);
    if (!std::filesystem::exists(FindArtFile(fmt::format("{}.svg", file)))) return false;
    const SvgDrawing* drawing = FindDrawing(file);
    return drawing && drawing->Has(name.substr(slash + 1));
}

Picture DrawSvg(std::string_view svg, std::string_view group, float scale) {
    const SvgDrawing drawing{std::string(svg)};
    if (drawing.Has(group)) return MakePicture(drawing, group, scale);
    LogError(fmt::format("a drawing has no group \"{}\"", group));
    return {};
}

Picture WholeTexture(TextureId texture) {
    const Bitmap& image = GetTexture(texture).image;
    const Rect area = {{0, 0}, {static_cast<float>(image.width), static_cast<float>(image.height)}};
    return {texture, {0, 0}, {1, 1}, area, area};
}

const Picture& Sharpen(const Picture& picture, float scale) {
    static const Picture nothing;
    if (picture.sharpness == 0) return picture;
    if (!(scale > 0)) return nothing;
    SharpPicture& sharp = TheLibrary().sharpPictures[picture.sharpness];
    scale = sharp.fixedScale > 0 ? sharp.fixedScale : std::min(scale, sharp.largestScale);
    const int choice = sharp.sizes.Choose(scale);
    if (choice < 0) return AddCopy(sharp, picture.sharpness, scale);
    sharp.copies[choice].lastPainting = CountPaintings();
    return sharp.copies[choice].picture;
}

void DrawAhead(const Picture& picture, float scale) {
    const Vec2 pixels = picture.box.size * scale;
    if (picture.sharpness == 0 || !(pixels.x * pixels.y > largePicture)) return;
    SharpPicture& sharp = TheLibrary().sharpPictures[picture.sharpness];
    if (sharp.fixedScale > 0 || scale > sharp.largestScale) return;
    const int choice = sharp.sizes.Choose(scale);
    if (choice >= 0) {
        sharp.copies[choice].lastPainting = CountPaintings();
    } else if (!sharp.ahead.valid()) {
        sharp.aheadScale = scale;
        sharp.ahead = std::async(std::launch::async, [&sharp, scale] { return sharp.Draw(scale); });
    }
}

void KeepPictureBudget() {
    TakeInWhatWasDrawnAhead();
    for (const auto& [kind, most] : {std::pair(AtlasKind::SharpCopies, mostPicturePages),
                                     std::pair(AtlasKind::FixedCopies, mostFixedPages)}) {
        GiveUpPage(kind, most, MeasureSharesInSight, std::bind_front(Vacate, kind));
    }
    LimitLargeCopies();
}
