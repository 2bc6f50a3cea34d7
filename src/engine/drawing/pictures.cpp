#include "engine/drawing/pictures.h"

#include <fmt/core.h>

#include <algorithm>
#include <deque>
#include <fstream>
#include <map>
#include <memory>
#include <sstream>
#include <string>

#include "engine/drawing/sharpness.h"
#include "engine/drawing/svg.h"
#include "engine/drawing/textures.h"
#include "platform/log.h"

namespace {

constexpr float firstCopySize = 32;  // pixels

// One group of a drawing with its copies of several sizes.
struct SharpPicture {
    const SvgDrawing* drawing;
    std::string group;
    SharpSizes sizes;
    std::deque<Picture> copies;  // a deque, since callers keep references
};

struct Library {
    std::map<std::string, std::unique_ptr<SvgDrawing>, std::less<>> drawings;
    std::map<std::pair<std::string, float>, Picture> pictures;
    std::deque<SharpPicture> sharpPictures = std::deque<SharpPicture>(1);  // 0 stays free
};

Library& TheLibrary() {
    static auto& library = *new Library;
    return library;
}

const SvgDrawing* FindDrawing(std::string_view name) {
    auto& drawings = TheLibrary().drawings;
    if (const auto found = drawings.find(name); found != drawings.end()) return found->second.get();
    const std::string path = fmt::format("art/{}.svg", name);
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    if (!file) LogError(fmt::format("{}: cannot be read", path));
    auto& drawing = drawings[std::string(name)];
    if (file) drawing = std::make_unique<SvgDrawing>(text.str());
    return drawing.get();
}

Picture MakePicture(const SvgDrawing& drawing, std::string_view group, float scale) {
    Picture picture;
    picture.drawing = drawing.area;
    picture.scale = scale;
    Bitmap image = drawing.Rasterize(group, scale, picture.box.position);
    if (image.pixels.empty()) return picture;
    const int width = image.width, height = image.height;
    const AtlasPlace place = AddToAtlas(std::move(image));
    const Bitmap& atlas = GetTexture(place.texture).image;
    const Vec2 pixel = {1 / static_cast<float>(atlas.width), 1 / static_cast<float>(atlas.height)};
    picture.texture = place.texture;
    picture.uvMin = {static_cast<float>(place.x) * pixel.x, static_cast<float>(place.y) * pixel.y};
    picture.uvMax = {static_cast<float>(place.x + width) * pixel.x,
                     static_cast<float>(place.y + height) * pixel.y};
    picture.box.size = Vec2{static_cast<float>(width), static_cast<float>(height)} * (1 / scale);
    return picture;
}

const Picture& AddCopy(std::uint32_t sharpness, float scale) {
    SharpPicture& sharp = TheLibrary().sharpPictures[sharpness];
    Picture& copy = sharp.copies.emplace_back(MakePicture(*sharp.drawing, sharp.group, scale));
    copy.sharpness = sharpness;
    sharp.sizes.AddMade(scale);
    return copy;
}

Picture LoadPicture(std::string_view name, float scale) {
    const std::size_t slash = name.rfind('/');  // drawings may lie in folders
    const SvgDrawing* drawing = FindDrawing(name.substr(0, slash));
    if (!drawing) return {};
    const std::string_view group = slash == std::string_view::npos ? "" : name.substr(slash + 1);
    if (!drawing->Has(group)) {
        LogError(fmt::format("art/{}.svg: there is no group \"{}\"", name.substr(0, slash), group));
        return {};
    }
    if (scale > 0) return MakePicture(*drawing, group, scale);
    auto& sharpPictures = TheLibrary().sharpPictures;
    sharpPictures.push_back({drawing, std::string(group)});
    // Just enough to know its box: the painter asks for the size it needs.
    const float side = std::max(drawing->area.size.x, drawing->area.size.y);
    return AddCopy(static_cast<std::uint32_t>(sharpPictures.size() - 1), firstCopySize / side);
}

}  // namespace

const Picture& FindPicture(std::string_view name, float scale) {
    auto& pictures = TheLibrary().pictures;
    const std::pair key(std::string(name), scale);
    const auto found = pictures.find(key);
    return found != pictures.end() ? found->second : pictures[key] = LoadPicture(name, scale);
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
    if (picture.sharpness == 0 || scale <= 0) return picture;
    SharpPicture& sharp = TheLibrary().sharpPictures[picture.sharpness];
    const int choice = sharp.sizes.Choose(scale);
    return choice >= 0 ? sharp.copies[choice] : AddCopy(picture.sharpness, scale);
}
