#include "engine/figures/read_figure_model.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/color_text.h"

namespace {

using Json = nlohmann::json;

constexpr float stepsPerSecond = 60;     // at which motions are sampled
constexpr int longestChainOfModels = 4;  // stops models that extend each other in a circle

// A value at a moment: 0 is the beginning of the motion, 1 its end.
struct Key {
    float at, value;
};

// Returns the value at this moment, on a smooth line through the keys. The line is level at the highest and
// lowest keys, so it hardly swings past them.
float FollowKeys(const std::vector<Key>& keys, float at, bool cyclic) {
    const int count = static_cast<int>(keys.size());
    auto key = [&](int i) {
        if (!cyclic) return keys[std::clamp(i, 0, count - 1)];
        const int lap = static_cast<int>(std::floor(static_cast<float>(i) / static_cast<float>(count)));
        const Key& found = keys[i - lap * count];
        return Key{found.at + static_cast<float>(lap), found.value};
    };
    auto slope = [&](int i) {
        const Key before = key(i - 1), here = key(i), after = key(i + 1);
        if ((here.value - before.value) * (after.value - here.value) <= 0) return 0.f;
        return (after.value - before.value) / (after.at - before.at);
    };

    int i = cyclic ? -1 : 0;
    while (i + 1 < (cyclic ? count : count - 1) && key(i + 1).at <= at) ++i;
    const Key from = key(i), to = key(i + 1);
    const float width = to.at - from.at;
    if (width <= 0 || at <= from.at) return from.value;
    if (at >= to.at) return to.value;
    const float t = (at - from.at) / width, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * width * slope(i) +
           (-2 * t3 + 3 * t2) * to.value + (t3 - t2) * width * slope(i + 1);
}

class Reader {
public:
    Reader(std::string name, const std::function<std::string(const std::string&)>& load,
           const std::function<void(const std::string&)>& complain)
        : load(load), complain(complain) {
        model.name = std::move(name);
    }

    FigureModel Read(const std::string& text) {
        file = Parse(model.name, text, 0);
        Guard("ground", [&] {
            const Json& ground = file.at("ground");
            origin = {ground.at(0), ground.at(1)};
            model.unit = file.value("unit", model.unit);
            art = file.value("art", model.name);
            model.mix = file.value("mix", model.mix);
        });
        ReadBones();
        Each("slots", [&](const Json& slot) { ReadSlot(slot); });
        Each("constraints", [&](const Json& constraint) { ReadConstraint(constraint); });
        EachNamed("skins", [&](const std::string& name, const Json& skin) { ReadSkin(name, skin); });
        EachNamed("animations",
                  [&](const std::string& name, const Json& json) { ReadAnimation(name, json); });
        return std::move(model);
    }

private:
    // A model that extends another one gets everything from it. Its own bones, slots and constraints are
    // added to the other's. Everything else is merged by name, and the model's own values win.
    Json Parse(const std::string& name, const std::string& text, int depth) {
        Json own;
        std::string fault = "must be fields in {}";
        try {
            own = Json::parse(text, nullptr, /*allow_exceptions=*/true, /*ignore_comments=*/true);
        } catch (const Json::exception& error) {
            fault = text.empty() ? "there is no such file" : error.what();
        }
        if (!own.is_object()) {
            complain(fmt::format("{}.json: {}", name, fault));
            return Json::object();
        }
        if (!own.contains("extends") || depth > longestChainOfModels) return own;
        const std::string baseName = own["extends"].is_string() ? own["extends"].get<std::string>() : "";
        Json whole = Parse(baseName, load(baseName), depth + 1);
        if (!whole.contains("art")) whole["art"] = baseName;
        for (const char* list : {"bones", "slots", "constraints"}) {
            if (!own.contains(list) || !whole.contains(list)) continue;
            Json longer = whole[list];
            for (const Json& item : own[list]) longer.push_back(item);
            own[list] = std::move(longer);
        }
        whole.merge_patch(own);
        return whole;
    }

    void Fault(const std::string& what) { complain(fmt::format("{}.json, {}: {}", model.name, place, what)); }

    // Runs `work`. A fault in it is reported with this place, and reading continues.
    template <class Work>
    void Guard(std::string where, Work work) {
        place = std::move(where);
        try {
            work();
        } catch (const Json::exception& fault) {
            Fault(fault.what());
        }
    }
    template <class Work>
    void Each(const char* list, Work work) {
        if (!file.contains(list)) return;
        int number = 0;
        for (const Json& item : file[list]) {
            Guard(fmt::format("{} {}", list, ++number), [&] { work(item); });
        }
    }
    template <class Work>
    void EachNamed(const char* list, Work work) {
        if (!file.contains(list)) return;
        for (const auto& [name, item] : file[list].items()) {
            Guard(fmt::format("{} \"{}\"", list, name), [&] { work(name, item); });
        }
    }

    int NeedBone(const std::string& name) {
        const int bone = model.FindBone(name);
        if (bone < 0) Fault(fmt::format("there is no bone \"{}\"", name));
        return std::max(bone, 0);
    }

    void ReadBones() {
        model.bones.push_back({.name = "root", .joint = origin});
        std::vector<Bone> loose;
        std::vector<std::string> parents;
        Each("bones", [&](const Json& json) {
            loose.push_back({.name = json.at(0), .joint = {json.at(2), json.at(3)}});
            parents.push_back(json.at(1).is_null() ? "root" : json.at(1).get<std::string>());
        });
        AddChildren(0, loose, parents);
        if (model.bones.size() != loose.size() + 1) {
            place = "bones";
            Fault("a bone hangs from one that is not there");
        }
        EachNamed("rest", [&](const std::string& name, const Json& json) {
            BonePose& rest = model.bones[NeedBone(name)].rest;
            rest = MoveRest(rest, json);
        });
    }
    BonePose MoveRest(const BonePose& rest, const Json& json) const {
        const float scale = json.value("scale", 1.f);
        return {rest.position + ToWorld({json.value("x", 0.f), json.value("y", 0.f)}),
                rest.angle - json.value("angle", 0.f),
                {rest.scale.x * json.value("scaleX", 1.f) * scale,
                 rest.scale.y * json.value("scaleY", 1.f) * scale}};
    }
    void AddChildren(int parent, const std::vector<Bone>& loose, const std::vector<std::string>& parents) {
        for (std::size_t i = 0; i < loose.size(); ++i) {
            if (parents[i] != model.bones[parent].name) continue;
            Bone bone = loose[i];
            bone.parent = parent;
            bone.rest.position = ToWorld(bone.joint - model.bones[parent].joint);
            model.bones.push_back(bone);
            AddChildren(static_cast<int>(model.bones.size()) - 1, loose, parents);
        }
        model.bones[parent].end = static_cast<int>(model.bones.size());
    }
    Vec2 ToWorld(Vec2 drawn) const { return {drawn.x / model.unit, -drawn.y / model.unit}; }

    void ReadSlot(const Json& json) {
        Slot slot{.name = json.at(0), .bone = NeedBone(json.at(1))};
        if (json.size() > 2) slot.color = FindColor(json.at(2));
        model.slots.push_back(slot);
    }
    Color FindColor(const std::string& text) {
        const std::optional<Color> color = ReadColor(text);
        if (!color) Fault(fmt::format("\"{}\" is not a colour like #FFCC00", text));
        return color.value_or(Color{});
    }

    void ReadConstraint(const Json& json) {
        Constraint constraint{.name = json.at("name")};
        const std::pair<const char*, Constraint::Kind> kinds[] = {{"follow", Constraint::Kind::Follow},
                                                                  {"point", Constraint::Kind::Point},
                                                                  {"reach", Constraint::Kind::Reach}};
        bool known = false;
        for (const auto& [key, kind] : kinds) {
            if (!json.contains(key)) continue;
            constraint.kind = kind;
            constraint.target = NeedBone(json[key]);
            known = true;
        }
        for (const Json& bone : json.at("bones")) constraint.bones.push_back(NeedBone(bone));
        const bool reaches = constraint.kind == Constraint::Kind::Reach;
        if (!known || constraint.bones.size() < (reaches ? 2u : 1u)) {
            return Fault("needs \"follow\", \"point\" or \"reach\", and its bones");
        }
        constraint.adds = json.value("adds", false);
        if (json.contains("mix")) {
            constraint.mix = {json["mix"].at(0), json["mix"].at(1)};
            constraint.angleMix = json["mix"].at(2);
        }
        if (reaches) {
            const Vec2 end = {json.at("end").at(0), json.at("end").at(1)};
            constraint.end = ToWorld(end - model.bones[constraint.bones[1]].joint);
            constraint.bend = -json.value("bend", 1.f);
            if (json.contains("foot")) constraint.foot = NeedBone(json["foot"]);
        }
        model.constraints.push_back(constraint);
    }

    // The piece for a slot is {"Head_Hair": "cap"}, or if it is moved, sized, turned around the bone or
    // tinted: {"Head_Hair": ["cap", x, y, scale, angle, "#FFCC00"]}. "use" adds the pieces of other skins,
    // "also" makes skins with longer names from the same pieces. "rest" moves bones while the skin is worn,
    // like the figure's own "rest".
    void ReadSkin(const std::string& name, const Json& json) {
        Skin skin{.name = name};
        if (json.contains("use")) {
            for (const std::string other : json["use"]) {
                if (!file["skins"].contains(other)) Fault(fmt::format("there is no skin \"{}\"", other));
                AddPieces(file["skins"].value(other, Json::object()), skin);
            }
        }
        AddPieces(json, skin);
        model.skins.push_back(skin);
        if (!json.contains("also")) return;
        for (const Json& ending : json["also"]) {
            skin.name = name + ending.get<std::string>();
            model.skins.push_back(skin);
        }
    }
    void AddPieces(const Json& json, Skin& skin) {
        for (const auto& [slotName, piece] : json.items()) {
            if (slotName == "also" || slotName == "use") continue;
            if (slotName == "rest") {
                AddProportions(piece, skin);
                continue;
            }
            const int slot = model.FindSlot(slotName);
            if (slot >= 0) {
                skin.pieces.push_back(ReadPiece(slot, piece));
            } else {
                Fault(fmt::format("there is no slot \"{}\"", slotName));
            }
        }
    }
    void AddProportions(const Json& json, Skin& skin) {
        for (const auto& [name, change] : json.items()) {
            const int bone = NeedBone(name);
            skin.proportions.push_back({bone, MoveRest(model.bones[bone].rest, change)});
        }
    }
    Attachment ReadPiece(int slot, const Json& json) {
        const bool moved = json.is_array();
        const std::string piece = moved ? json.at(0) : json;
        auto number = [&](std::size_t i, float otherwise) {
            return moved && json.size() > i ? json.at(i).get<float>() : otherwise;
        };
        const float scale = number(3, 1);
        const Affine adjust =
            Affine::From(ToWorld({number(1, 0), number(2, 0)}), -number(4, 0), {scale, scale});

        Attachment attachment{.slot = slot,
                              .drawingToBone = adjust * model.DrawingToBone(model.slots[slot].bone)};
        if (moved && json.size() > 5) attachment.color = FindColor(json.at(5));
        if (!piece.empty()) {
            const bool elsewhere = piece.find('/') != std::string::npos;
            attachment.picture = elsewhere ? piece : fmt::format("{}/{}", art, piece);
        }
        return attachment;
    }

    // --- Motions ---

    using Curves = std::map<int, std::vector<float>>;  // by channel, one value for each step

    // An animation consists of layers: motions by name, and lines of its own under "keys". If several move
    // the same bone, their movements add up.
    void ReadAnimation(const std::string& name, const Json& json) {
        Animation animation{.name = name, .length = std::max(json.at("length").get<float>(), 0.01f)};
        animation.steps = std::max(2, static_cast<int>(std::lround(animation.length * stepsPerSecond)) + 1);
        const bool cyclic = json.value("loop", false);

        Curves curves;
        for (const Json& use : json.value("use", Json::array())) {
            const Layer layer = ReadLayer(use, cyclic);
            if (file.contains("motions") && file["motions"].contains(layer.motion)) {
                AddLayer(file["motions"][layer.motion], layer, animation.steps, curves);
            } else {
                Fault(fmt::format("there is no motion \"{}\"", layer.motion));
            }
        }
        if (json.contains("keys")) AddLayer(json["keys"], {.cyclic = cyclic}, animation.steps, curves);

        for (const auto& [channel, values] : curves) animation.channels.push_back(channel);
        for (int step = 0; step < animation.steps; ++step) {
            const int source = json.value("reverse", false) ? animation.steps - 1 - step : step;
            for (const auto& [channel, values] : curves) animation.samples.push_back(values[source]);
        }
        model.animations.push_back(std::move(animation));
    }

    // A layer is a motion's name, "bob", or has more settings: {"motion": "step", "strength": 0.5, "shift":
    // 0.5, "times": 2, "opposite": true}.
    struct Layer {
        std::string motion;
        float strength = 1;
        float shift = 0;        // how far the motion is ahead, as a share of its length
        float times = 1;        // how often it plays in one animation
        bool opposite = false;  // swaps the movements of the front and back limbs
        bool cyclic = false;
    };
    static Layer ReadLayer(const Json& json, bool cyclic) {
        if (json.is_string()) return {.motion = json, .cyclic = cyclic};
        return {json.at("motion"),        json.value("strength", 1.f),   json.value("shift", 0.f),
                json.value("times", 1.f), json.value("opposite", false), cyclic};
    }
    // Swaps "stepF.x" (for the part in front) and "stepB.x" (for its counterpart behind).
    static std::string SwapSides(std::string line) {
        const std::size_t end = std::min(line.find('.'), line.size());
        if (end == 0) return line;
        char& side = line[end - 1];
        if (side == 'F' || side == 'B') side = side == 'F' ? 'B' : 'F';
        return line;
    }
    void AddLayer(const Json& lines, const Layer& layer, int steps, Curves& curves) {
        for (const auto& [line, json] : lines.items()) {
            const Channel channel = FindChannel(layer.opposite ? SwapSides(line) : line);
            const std::vector<Key> keys = ReadKeys(json, layer.cyclic);
            if (channel.number < 0 || keys.empty()) {
                Fault(fmt::format("\"{}\" moves nothing", line));
                continue;
            }
            std::vector<float>& values = curves[channel.number];
            values.resize(steps);
            for (int step = 0; step < steps; ++step) {
                float at =
                    static_cast<float>(step) / static_cast<float>(steps - 1) * layer.times + layer.shift;
                if (layer.cyclic) at -= std::floor(at);
                const float value = FollowKeys(keys, at, layer.cyclic);
                values[step] += (value - channel.neutral) * channel.factor * layer.strength;
            }
        }
    }

    // Reads [value, value, ...] at even steps, or [[moment, value], ...]. A cycle ends with its first value.
    static std::vector<Key> ReadKeys(const Json& json, bool cyclic) {
        std::vector<Key> keys;
        const std::size_t gaps = cyclic ? json.size() : std::max<std::size_t>(json.size(), 2) - 1;
        for (const Json& item : json) {
            if (item.is_array()) {
                keys.push_back({item.at(0), item.at(1)});
            } else {
                keys.push_back({static_cast<float>(keys.size()) / static_cast<float>(gaps), item});
            }
        }
        return keys;
    }

    struct Channel {
        int number = -1;
        float factor = 1, neutral = 0;  // to convert the file's values to ours
    };
    // "head" means the head's angle. There are also "head.x", "head.scaleY" and so on. "Head_Eyes.alpha"
    // belongs to a slot.
    Channel FindChannel(const std::string& line) const {
        const std::size_t dot = line.find('.');
        const std::string name = line.substr(0, dot);
        const std::string part = dot == std::string::npos ? "angle" : line.substr(dot + 1);
        if (const int bone = model.FindBone(name); bone >= 0) {
            const std::map<std::string, Channel> parts = {{"x", {FigureModel::X, 1 / model.unit}},
                                                          {"y", {FigureModel::Y, -1 / model.unit}},
                                                          {"angle", {FigureModel::Angle, -1}},
                                                          {"scaleX", {FigureModel::ScaleX, 1, 1}},
                                                          {"scaleY", {FigureModel::ScaleY, 1, 1}}};
            const auto found = parts.find(part);
            if (found == parts.end()) return {};
            Channel channel = found->second;
            channel.number += bone * FigureModel::BoneChannels;
            return channel;
        }
        const std::vector<std::string> colors = {"red", "green", "blue", "alpha"};
        const auto color = std::find(colors.begin(), colors.end(), part);
        const int slot = model.FindSlot(name);
        if (slot < 0 || color == colors.end()) return {};
        const int number = slot * FigureModel::SlotChannels + static_cast<int>(color - colors.begin());
        return {model.FirstSlotChannel() + number, 1, 1};
    }

    const std::function<std::string(const std::string&)>& load;
    const std::function<void(const std::string&)>& complain;
    FigureModel model;
    Json file;
    std::string place, art;
    Vec2 origin;
};

}  // namespace

FigureModel ReadFigureModel(std::string name, const std::string& text,
                            const std::function<std::string(const std::string& name)>& load,
                            const std::function<void(const std::string& fault)>& complain) {
    return Reader(std::move(name), load, complain).Read(text);
}
