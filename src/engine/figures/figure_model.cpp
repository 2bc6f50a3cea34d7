#include "engine/figures/figure_model.h"

#include <fmt/format.h>

#include <map>
#include <memory>
#include <set>

#include "engine/art_files.h"
#include "engine/figures/read_figure_model.h"
#include "platform/files.h"
#include "platform/log.h"

namespace {

template <class Item>
int IndexOf(const std::vector<Item>& items, std::string_view name) {
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (items[i].name == name) return static_cast<int>(i);
    }
    return -1;
}

template <class Item>
const Item* FindIn(const std::vector<Item>& items, std::string_view name) {
    const int index = IndexOf(items, name);
    return index < 0 ? nullptr : &items[index];
}

std::string ReadModelFile(const std::string& name) { return ReadFile(FindArtFile(name + ".json")).text; }

}  // namespace

int FigureModel::FindBone(std::string_view name) const { return IndexOf(bones, name); }
int FigureModel::FindSlot(std::string_view name) const { return IndexOf(slots, name); }
int FigureModel::FindConstraint(std::string_view name) const { return IndexOf(constraints, name); }
const Skin* FigureModel::FindSkin(std::string_view name) const { return FindIn(skins, name); }
const Animation* FigureModel::FindAnimation(std::string_view name) const { return FindIn(animations, name); }

void TellMissing(const FigureModel& model, std::string_view kind, std::string_view name) {
    static auto& told = *new std::set<std::string>;
    const std::string line = fmt::format("The figure \"{}\" has no {} \"{}\"", model.name, kind, name);
    if (told.insert(line).second) LogWarning(line);
}

const FigureModel& FindFigureModel(std::string_view name) {
    static auto& models = *new std::map<std::string, std::unique_ptr<const FigureModel>, std::less<>>;
    auto found = models.find(name);
    if (found == models.end()) {
        auto complain = [](const std::string& fault) { LogError(fault); };
        const std::string key(name);
        FigureModel model = ReadFigureModel(key, ReadModelFile(key), ReadModelFile, complain);
        found = models.emplace(key, std::make_unique<const FigureModel>(std::move(model))).first;
    }
    return *found->second;
}
