#include <algorithm>
#include <cmath>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/named_asset.h"
#include "engine/drawing/camera.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "player/feature_lock.h"
#include "records/player/unlocking.h"

namespace {

using Phase = ParabolicDefenseManager::Phase;

constexpr float cameraSeconds = 0.9f, longestTurn = 30;
constexpr int mostThrows = 20;
constexpr double worthOfAProp = 0.05;  // in zombies; so low that props are hit only if nothing else can be

const NamedAsset<UnlockeableSlotSO> grenadesLock("grenades");

bool IsInMode() { return Singleton<ParabolicDefenseManager>::get(); }
Phase GetPhase() { return GetParabolicDefense().GetPhase(); }
bool IsLevelOver() { return GetPhase() == Phase::Won || GetPhase() == Phase::Lost; }
bool IsHisTurn() { return IsInMode() && (GetPhase() == Phase::Holding || IsLevelOver()); }

// --- Choosing a throw ---

// Returns how many zombies these blasts kill, including the blasts of all barrels that they set off. A
// wounded zombie counts for the share of its life that it loses.
double RateBlasts(std::vector<ParabolicBlast> blasts) {
    const ParabolicLevelController& level = *GetParabolicDefense().currentParabolicLevelController;
    std::vector<ParabolicBarrel*> barrels = level.BarrelsList;
    for (std::size_t i = 0; i < blasts.size(); ++i) {
        std::erase_if(barrels, [&](const ParabolicBarrel* barrel) {
            const bool burns = !barrel->exploded && blasts[i].Reaches(*barrel);
            if (burns) blasts.push_back(barrel->GetBlast());
            return burns;
        });
    }
    double worth = 0;
    for (const EnemyControllerParabolic* zombie : level.ListLivingZombies()) {
        double damage = 0;
        for (const ParabolicBlast& blast : blasts)
            damage += blast.Reaches(*zombie) ? blast.GetDamageTo(*zombie).ToDouble() : 0;
        worth += std::min(damage / zombie->healthValue.ToDouble(), 1.0);
    }
    return worth;
}

double RateFlight(const DragAndShoot& grenade, const DragAndShoot::Flight& flight) {
    const ParabolicBlast burst = {flight.points.back(), grenade.modelRef.AOE, grenade.damage};
    if (const auto* weight = flight.met->Get<ParabolicAvalanche>())
        return worthOfAProp + RateBlasts({weight->GetBlast()});
    if (const auto* barrel = flight.met->Get<ParabolicBarrel>())
        return RateBlasts({{barrel->GetBlast().center, 0.01f, {}}});
    return flight.met->Get<ParabolicProp>() ? worthOfAProp + RateBlasts({{burst.center, burst.AOE, {}}})
                                            : RateBlasts({burst});
}

struct Pull {
    Vec2 drag;
    double worth = -1;
};

// Finds the best throw of the current grenade that hits something with this tag, or anything if the tag is
// empty. No finger is exact, so a throw is only as good as the worse of a slightly weaker and a slightly
// stronger one.
Pull FindPull(const std::string& tag) {
    const DragAndShoot& grenade = *GetParabolicDefense().currentGrenade;
    const auto rate = [&](Vec2 drag) {
        const DragAndShoot::Flight flight = grenade.Trace(drag);
        return flight.met && (tag.empty() || flight.met->tag == tag) ? RateFlight(grenade, flight) : -1;
    };
    Pull best;
    for (float degrees = -10; degrees < 86; degrees += 3) {
        for (float length = DragAndShoot::minPower + 0.1f; length < DragAndShoot::maxDragDistance;
             length += 0.14f) {
            const Vec2 drag =
                Vec2{std::cos(degrees * radiansPerDegree), std::sin(degrees * radiansPerDegree)} * length;
            if (rate(drag) <= best.worth) continue;
            const double worth = std::min(rate(drag * 0.99f), rate(drag * 1.01f));
            if (worth > best.worth) best = {drag, worth};
        }
    }
    return best;
}

// --- Throwing ---

Routine PullAndLetGo(Vec2 drag) {
    co_await RealSeconds(cameraSeconds);
    const Vec2 held =
        FindOnScreen(GetParabolicDefense().currentGrenade->GetObject().GetWorldPosition()).Flat();
    co_await Drag(held, held + Vec2{-drag.x, drag.y} * DragAndShoot::screenUnitsOfAPull, 0.5f);
    co_await WaitFor([] { return GetPhase() == Phase::Thrown; }, 1);
}

Routine ThrowBest() {
    const char* const throwers[] = {"Controls/Down", "Controls/Up"};
    co_await Press(GetParabolicDefense().nukeGrenadesAmount > 0 ? "Controls/Nuke" : "Controls/Normal");
    Pull best;
    const char* bestThrower = throwers[0];
    for (const char* thrower : throwers) {
        co_await Press(thrower);
        if (const Pull pull = FindPull(""); pull.worth > best.worth) {
            best = pull;
            bestThrower = thrower;
        }
    }
    co_await Press(bestThrower);
    co_await PullAndLetGo(best.drag);
}

Routine PlayLevel() {
    co_await WaitFor(IsHisTurn, longestTurn);
    for (int throws = 0; throws < mostThrows && !IsLevelOver(); ++throws) {
        co_await ThrowBest();
        co_await WaitFor(IsHisTurn, longestTurn);
    }
    co_await RealSeconds(cameraSeconds);
}

Routine Visit() {
    for (const char* control : {"Tabs/Camp", "Camp/Grenades", "Grenades/Play"}) co_await Press(control);
    co_await PlayLevel();
}

std::string ThrowAt(const Words& words) {
    if (!IsInMode() || GetPhase() != Phase::Holding) return "no grenade is held";
    const Pull pull = FindPull(words[0]);
    return pull.worth < 0 ? "it cannot be hit from here" : Perform(PullAndLetGo(pull.drag));
}

std::string GoToLevel(const Words& words) {
    const std::optional<double> level = ReadNumber(words[0]);
    if (!IsInMode() || !level) return "this is for grenade defense, and needs a number";
    GetParabolicDefense().SetLevel(static_cast<int>(*level));
    return PlayFor(longestTurn, IsHisTurn);
}

std::optional<Reading> ReadDefense(const Words& words) {
    if (!IsInMode() || words.size() != 1) return {};
    const ParabolicDefenseManager& defense = GetParabolicDefense();
    const char* const phases[] = {"curtain", "overview", "holding", "aiming",
                                  "thrown",  "zombies",  "won",     "lost"};
    if (words[0] == "phase") return phases[static_cast<int>(GetPhase())];
    if (words[0] == "level") return defense.level;
    if (words[0] == "nukes") return defense.nukeGrenadesAmount;
    if (words[0] == "life") {
        const auto& soldiers = defense.CharacterControllerParabolicList;
        return (soldiers[0]->healthValue + soldiers[1]->healthValue).ToDouble();
    }
    if (words[0] != "zombies" || !defense.currentParabolicLevelController) return {};
    return defense.currentParabolicLevelController->ListLivingZombies().size();
}

const RegisteredReading defense(
    "grenades", "the state of grenade defense: grenades phase; also: level, nukes, life, zombies",
    ReadDefense);
const RegisteredCommand commands[] = {
    {"lob Barrel", "throws the grenade at one of these: Enemy, Wall, Barrel, Box, Weight, ElectricityPanel",
     ThrowAt},
    {"lobs", "throws grenades as well as possible until the level is over",
     [](const Words&) { return Perform(PlayLevel()); }},
    {"range 7", "goes to this level of grenade defense", GoToLevel},
};

// Grenade defense pays nothing. So the player plays it for fun, once in a while.
const RegisteredHabit visit("grenades", 4 * 3600, [] { return FeatureLock{grenadesLock}.IsOpen(); }, Visit);
const RegisteredWayBack waysOut[] = {RegisteredWayBack("Grenade defense/Leave"),
                                     RegisteredWayBack("Grenades won/Leave"),
                                     RegisteredWayBack("Grenades lost/Leave")};
const RegisteredVisit ofTheMode[] = {RegisteredVisit("Grenades won"), RegisteredVisit("Grenades lost")};

}  // namespace
