#include "devtools/play/shares.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "engine/content/content.h"
#include "records/player/player.h"
#include "records/player/resources.h"

namespace {

template <class Share>
std::vector<const Share*>& All() {
    static std::vector<const Share*> all;
    return all;
}

// Sorts the shares by name, so that the order of linking does not change how a script plays.
template <class Share>
void Enlist(const Share& share) {
    All<Share>().insert(std::ranges::upper_bound(All<Share>(), share.name, {}, &Share::name), &share);
}

// Reads "gems_1.resourcesToGive" and the like, see `ReadNumber`.
std::optional<double> ReadFromContent(const std::string& text) {
    const std::size_t dot = text.find('.');
    if (dot == std::string::npos) return {};
    std::string path = text.substr(dot);
    std::ranges::replace(path, '.', '/');
    for (Asset* asset : FindAssets(text.substr(0, dot))) {
        const nlohmann::json::json_pointer place(path);
        const auto fields = nlohmann::json::parse(WriteFields([&](FieldList& list) { asset->Fields(list); }));
        if (!fields.contains(place)) continue;
        nlohmann::json value = fields[place];
        if (value.is_array() && !value.empty()) value = nlohmann::json(value.front());
        if (value.is_number()) return value.get<double>();
        IdleNumber number;
        if (value.is_string() && number.ReadText(value.get<std::string>())) return number.ToDouble();
        Specification amount;
        if (ReadFields(value.dump(), [&](FieldList& list) { amount.Fields(list); }).empty())
            return amount.specificationNumberInteger + amount.specificationNumberIdleNumber.ToDouble();
    }
    return {};
}

}  // namespace

RegisteredReading::RegisteredReading(std::string name, std::string help,
                                     std::function<std::optional<Reading>(const Words&)> read)
    : name(std::move(name)), help(std::move(help)), read(std::move(read)) {
    Enlist(*this);
}

RegisteredReading::RegisteredReading(std::string name, std::string help,
                                     std::function<std::optional<Reading>()> read)
    : RegisteredReading(std::move(name), std::move(help), [read](const Words&) { return read(); }) {}

RegisteredCommand::RegisteredCommand(std::string usage, std::string help,
                                     std::function<std::string(const Words&)> run)
    : name(usage.substr(0, usage.find(' '))),
      usage(std::move(usage)),
      help(std::move(help)),
      run(std::move(run)) {
    Enlist(*this);
}

RegisteredReadyShare::RegisteredReadyShare(std::string name, std::function<bool()> advance)
    : name(std::move(name)), advance(std::move(advance)) {
    Enlist(*this);
}

RegisteredRichShare::RegisteredRichShare(std::string name, std::function<void()> give)
    : name(std::move(name)), give(std::move(give)) {
    Enlist(*this);
}

RegisteredHabit::RegisteredHabit(std::string name, double pauseSeconds, std::function<bool()> isWanted,
                                 Routine (*act)())
    : name(std::move(name)), pauseSeconds(pauseSeconds), isWanted(std::move(isWanted)), act(act) {
    Enlist(*this);
}

RegisteredWayBack::RegisteredWayBack(std::string name) : name(std::move(name)) { Enlist(*this); }

RegisteredVisit::RegisteredVisit(std::string name, std::function<void()> open)
    : name(std::move(name)), open(std::move(open)) {
    Enlist(*this);
}

template <class Share>
const std::vector<const Share*>& ListShares() {
    return All<Share>();
}
template const std::vector<const RegisteredReading*>& ListShares();
template const std::vector<const RegisteredCommand*>& ListShares();
template const std::vector<const RegisteredReadyShare*>& ListShares();
template const std::vector<const RegisteredRichShare*>& ListShares();
template const std::vector<const RegisteredHabit*>& ListShares();
template const std::vector<const RegisteredWayBack*>& ListShares();
template const std::vector<const RegisteredVisit*>& ListShares();

std::function<std::optional<Reading>()> OfPlayer(Reading (*read)(const PlayerGameplayDataInstance& player)) {
    return [read]() -> std::optional<Reading> {
        if (!GetPlayerData()) return {};
        return read(*GetPlayerData());
    };
}

std::optional<double> ReadNumber(const std::string& text) {
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : ReadFromContent(text);
}

std::optional<double> ReadSeconds(std::string text) {
    double unit = 1;
    if (!text.empty()) {
        const std::string units = "smhd";
        const double seconds[] = {1, 60, 3600, 86400};
        if (const std::size_t found = units.find(text.back()); found != std::string::npos) {
            unit = seconds[found];
            text.pop_back();
        }
    }
    const std::optional<double> number = ReadNumber(text);
    return number && *number >= 0 ? std::optional(*number * unit) : std::nullopt;
}

std::optional<RoundAndStage> ReadRoundAndStage(const std::string& text) {
    RoundAndStage place;
    if (std::sscanf(text.c_str(), "%d-%d", &place.round, &place.stage) != 2) return {};
    return place;
}
