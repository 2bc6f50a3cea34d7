#include "engine/content/content.h"

#include <cxxabi.h>
#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <future>
#include <map>
#include <optional>
#include <set>
#include <sstream>
#include <unordered_map>

#include "engine/content/cursor.h"
#include "platform/log.h"

namespace {

using Maker = std::function<std::unique_ptr<Asset>()>;

// Never destroyed: components and records may still point at assets when the program ends.
struct Library {
    bool isWholeGame = false;
    std::map<std::string, Maker> classes;
    std::vector<std::unique_ptr<Asset>> assets;
    std::unordered_map<std::string, std::vector<Asset*>> byId;
    std::vector<std::string> errors;
};
Library& TheLibrary() {
    static Library& library = *new Library;
    return library;
}

// An asset, with its fields as the file has them.
struct Item {
    Asset& asset;
    Json& fields;
    std::string place;
    bool isRead = true;  // false after a fault, so that no fault is reported twice
};

// Reads JSON, and also reports names that appear twice in one record: the reader would silently keep only one
// of them.
std::optional<Json> Parse(std::string_view text, const std::string& place, std::vector<std::string>& faults) {
    std::vector<std::set<std::string>> names;
    auto notice = [&](int depth, Json::parse_event_t event, Json& value) {
        if (event == Json::parse_event_t::object_start) {
            names.resize(depth + 1);
            names.emplace_back();
        } else if (event == Json::parse_event_t::key && !names[depth].insert(value).second) {
            faults.push_back(fmt::format("{}: \"{}\" appears twice", place, value.get<std::string>()));
        }
        return true;
    };
    try {
        constexpr bool throwing = true, withComments = true;
        return Json::parse(text, notice, throwing, withComments);
    } catch (const Json::exception& error) {
        const std::string_view what = error.what();
        faults.push_back(fmt::format("{}: {}", place, what.substr(what.find("] ") + 2)));
        return {};
    }
}

const std::type_info& TypeOf(const Asset& asset) { return typeid(asset); }

// Creates all assets of one file. Their fields are read later, so that any asset can refer to any other.
void MakeAssets(const std::string& file, Json& classes, std::vector<Item>& items) {
    Library& library = TheLibrary();
    for (const auto& [className, assets] : classes.items()) {
        const auto known = library.classes.find(className);
        if (known == library.classes.end() || !assets.is_object()) {
            std::vector<std::string> names;
            for (const auto& [name, make] : library.classes) names.push_back(name);
            library.errors.push_back(
                known == library.classes.end()
                    ? fmt::format("{}: no class \"{}\"{}", file, className, GuessName(className, names))
                    : fmt::format("{}: {} must hold assets in {{}}", file, className));
            continue;
        }
        for (const auto& [id, fields] : assets.items()) {
            const std::string place = fmt::format("{} \"{}\"", file, id);
            std::vector<Asset*>& namesakes = library.byId[id];
            std::unique_ptr<Asset> asset = known->second();
            const std::type_info& type = TypeOf(*asset);
            const bool isTaken = std::any_of(namesakes.begin(), namesakes.end(),
                                             [&](Asset* other) { return TypeOf(*other) == type; });
            if (isTaken || !fields.is_object()) {
                library.errors.push_back(place + (isTaken ? ": another file has one of this class and name"
                                                          : ": must be fields in {}"));
                continue;
            }
            asset->ID = id;
            namesakes.push_back(asset.get());
            items.push_back({*asset, fields, place});
            library.assets.push_back(std::move(asset));
        }
    }
}

// An asset that is "like" an earlier one of its class copies every field that it does not name itself.
void CopyLikeFields(std::vector<Item>& items) {
    for (auto item = items.begin(); item != items.end(); ++item) {
        if (!item->fields.contains("like")) continue;
        const Json name = item->fields["like"];
        item->fields.erase("like");
        const auto model = std::find_if(items.begin(), item, [&](const Item& other) {
            return name == other.asset.ID && TypeOf(other.asset) == TypeOf(item->asset);
        });
        if (model == item) {
            TheLibrary().errors.push_back(fmt::format("{}: like: no earlier asset of this class is named {}",
                                                      item->place, name.dump()));
            continue;
        }
        for (const auto& [field, value] : model->fields.items()) {
            if (!item->fields.contains(field)) item->fields[field] = value;
        }
    }
}

void CheckFields(const Item& item) {
    FieldList::Cursor cursor{FieldList::Cursor::Mode::Checking, item.place, TheLibrary().errors};
    cursor.Open(nullptr, "");
    FieldList fields(cursor);
    item.asset.Fields(fields);
}

struct Parsed {
    std::optional<Json> json;
    std::vector<std::string> faults;
};

// Parsing takes the longest, so two threads share it. Starting a third would cost as much time as it saves.
std::vector<Parsed> ParseAll(const std::vector<ContentFile>& files) {
    std::vector<Parsed> parsed(files.size());
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t i = next++; i < files.size(); i = next++)
            parsed[i].json = Parse(files[i].text, files[i].name, parsed[i].faults);
    };
    std::future<void> helper = std::async(std::launch::async, work);
    work();
    helper.get();
    return parsed;
}

}  // namespace

void LoadContent(const std::vector<ContentFile>& files) {
    Library& library = TheLibrary();
    library.assets.clear();
    library.byId.clear();
    library.errors.clear();

    std::vector<Parsed> parsed = ParseAll(files);
    std::vector<std::unique_ptr<Json>> documents;
    std::vector<Item> items;
    for (std::size_t i = 0; i < files.size(); ++i) {
        const ContentFile& file = files[i];
        auto& [json, faults] = parsed[i];
        library.errors.insert(library.errors.end(), faults.begin(), faults.end());
        if (!json) continue;
        documents.push_back(std::make_unique<Json>(std::move(*json)));
        if (documents.back()->is_object()) {
            MakeAssets(file.name, *documents.back(), items);
        } else {
            library.errors.push_back(file.name + ": must be classes in {}");
        }
    }
    // Each fault so far leaves assets out, and others refer to them. Report only these, not the hundreds of
    // faults that follow.
    const std::size_t causes = library.errors.size();
    CopyLikeFields(items);
    for (Item& item : items) {
        const std::size_t faultsBefore = library.errors.size();
        FieldList::Cursor cursor{FieldList::Cursor::Mode::Reading, item.place, library.errors};
        cursor.Open(&item.fields, "");
        FieldList fields(cursor);
        item.asset.Fields(fields);
        cursor.Close();
        item.isRead = library.errors.size() == faultsBefore;
    }
    for (const Item& item : items) item.asset.Complete();
    for (const Item& item : items) {
        if (library.isWholeGame && item.isRead) CheckFields(item);
        item.asset.Check([&](std::string_view what) {
            library.errors.push_back(fmt::format("{}: {}", item.place, what));
        });
    }
    if (causes > 0) library.errors.resize(causes);
    for (const std::string& error : library.errors) LogError(error);
}

void LoadContent(const std::string& folder) {
    namespace fs = std::filesystem;
    std::vector<ContentFile> files;
    std::error_code failure;
    for (fs::recursive_directory_iterator entry(folder, failure), end; !failure && entry != end;
         entry.increment(failure)) {
        if (entry->path().extension() != ".json") continue;
        std::ostringstream text;
        text << std::ifstream(entry->path(), std::ios::binary).rdbuf();
        files.push_back({entry->path().lexically_relative(folder).generic_string(), text.str()});
    }
    std::sort(files.begin(), files.end(),
              [](const ContentFile& left, const ContentFile& right) { return left.name < right.name; });
    LoadContent(files);
    if (!failure) return;
    TheLibrary().errors.push_back(fmt::format("{}: {}", folder, failure.message()));
    LogError(TheLibrary().errors.back());
}

const std::vector<std::string>& GetContentErrors() { return TheLibrary().errors; }
void ExpectWholeGame() { TheLibrary().isWholeGame = true; }
bool IsWholeGame() { return TheLibrary().isWholeGame; }
const std::vector<std::unique_ptr<Asset>>& AllAssets() { return TheLibrary().assets; }

Asset& AddAsset(std::unique_ptr<Asset> asset) {
    Asset& added = *asset;
    if (!added.ID.empty()) TheLibrary().byId[added.ID].push_back(&added);
    TheLibrary().assets.push_back(std::move(asset));
    added.Complete();
    return added;
}

const std::vector<Asset*>& FindAssets(std::string_view id) {
    static const std::vector<Asset*> none;
    const auto found = TheLibrary().byId.find(std::string(id));
    return found == TheLibrary().byId.end() ? none : found->second;
}

std::string WriteFields(const VisitFields& visit) {
    std::vector<std::string> faults;
    Json json = Json::object();
    FieldList::Cursor cursor{FieldList::Cursor::Mode::Writing, "", faults};
    cursor.Open(&json, "");
    FieldList fields(cursor);
    visit(fields);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::vector<std::string> ReadFields(std::string_view text, const VisitFields& visit) {
    std::vector<std::string> faults;
    std::optional<Json> json = Parse(text, "text", faults);
    if (json && json->is_object()) {
        FieldList::Cursor cursor{FieldList::Cursor::Mode::Reading, "", faults};
        cursor.Open(&*json, "");
        FieldList fields(cursor);
        visit(fields);
        cursor.Close();
    } else if (json) {
        faults.push_back("text: must be fields in {}");
    }
    return faults;
}

void RegisterAssetClass(const std::type_info& type, Maker make) {
    const std::string name = GetClassName(type);
    if (!TheLibrary().classes.insert_or_assign(name, std::move(make)).second)
        LogError("two classes of assets are named " + name);
}

std::string GetClassName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    const std::string_view full = name ? name.get() : type.name();
    const std::size_t scope = full.rfind("::");
    return std::string(scope == std::string_view::npos ? full : full.substr(scope + 2));
}
