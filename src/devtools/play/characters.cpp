#include <algorithm>

#include "battle/units/ally_controller.h"
#include "battle/units/companion_controller.h"
#include "battle/units/companions_manager.h"
#include "battle/units/gear_manager.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "cards/card_loadout.h"
#include "cards/card_upgrades.h"
#include "characters/gear/gear_inventory_manager.h"
#include "characters/gear/optimize_equipment_action.h"
#include "characters/new_bonus_window.h"
#include "characters/player_character_gear_manager.h"
#include "characters/player_character_selection_manager.h"
#include "characters/role_boost_manager.h"
#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/interface/controls.h"
#include "player/resources_manager.h"
#include "records/characters/level_ruling.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/player/player_unit.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "stats/companion_damage.h"
#include "visuals/figure_templates.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float holdSecondsPerShard = 0.05f, longestHoldSeconds = 5;

std::shared_ptr<PlayerInstance> FindHero(const std::string& id) {
    return GetPlayerData() ? FindRecord(GetPlayerData()->charactersList, id) : nullptr;
}

// Returns the player's own card, and gives him a copy if he never had one.
template <class Model>
auto Obtain(const std::string& id) {
    Model* model = FindAsset<Model>(id);
    using Card = decltype(model->GetNewInstance())::element_type;
    const auto card = std::static_pointer_cast<Card>(model ? FindPlayerCard(model) : nullptr);
    if (card && card->IsLocked()) card->Level->currentAmount = 1;
    return card;
}

// --- Readings ---

// Reads the soldier as he looks in the fight, not the records.
auto OfSoldier(std::string (*read)(const AllyController&)) {
    return [read]() -> std::optional<Reading> {
        const AllyController* soldier = PlayerBattleManager::GetSoldier();
        if (!soldier || !soldier->CharacterUnitObject) return {};
        return read(*soldier);
    };
}

std::string NamePicture(Object* gear) {
    const GearPicture* seen = gear && gear->IsActive() ? gear->Get<GearPicture>() : nullptr;
    return seen ? seen->picture.substr(seen->picture.find('/') + 1) : "none";
}

std::string NameWeapon(const AllyController& soldier) {
    auto* weapon = soldier.WeaponBehaviourExecutor->GetCurrentWeapon();
    return NamePicture(weapon ? &weapon->GetObject() : nullptr);
}

std::string ListCompanions(const AllyController&) {
    std::string companions;
    for (const auto& companion : Singleton<CompanionsManager>::get()->currentCompanions) {
        companions += (companions.empty() ? "" : " ") + companion->companionInstance->GetModel()->ID;
    }
    return companions;
}

std::optional<Reading> ReadOwnership(const Words& words) {
    const auto hero = words.empty() ? nullptr : FindHero(words[0]);
    if (!hero) return {};
    return hero->IsUnlocked;
}

auto OfHero(int (*read)(const PlayerInstance&)) {
    return [read]() -> std::optional<Reading> {
        if (!GetPlayerData()) return {};
        return read(GetCurrentCharacter());
    };
}

const RegisteredReading readings[] = {
    {"hero", "the hero in the fight",
     OfSoldier([](const AllyController& it) { return it.playerModelSO->characterUnit->ID; })},
    {"weapon", "the drawing of the soldier's weapon: gun_pistol", OfSoldier(NameWeapon)},
    {"helmet", "the drawing of the soldier's helmet, or none", OfSoldier([](const AllyController& it) {
         return NamePicture(it.ArmorEquipExecutor->currentHelmet.Get());
     })},
    {"companions", "the companions in the fight: \"dog cat\"", OfSoldier(ListCompanions)},
    {"herolevel", "level of the hero in use",
     OfHero([](const PlayerInstance& hero) { return hero.GetLevel(); })},
    {"promotions", "how often the hero in use has been promoted",
     OfHero([](const PlayerInstance& hero) { return hero.levelAttributeInstance->promotionsApplied; })},
    {"veteranpoints", "veteran points of the hero in use",
     OfHero([](const PlayerInstance& hero) { return hero.VeteranPoints; })},
    {"owns", "1 if the player has this hero: owns orion", ReadOwnership},
    {"name", "the player's name", [] { return GetPlayerProfile() ? GetPlayerProfile()->GetName() : ""; }},
    {"boosted", "the role that the server boosts", [] { return RoleBoostManager::GetBoostedRole()->ID; }},
};

// --- Commands ---

void SetLevel(PlayerInstance& hero, int newLevel) {
    LevelAttributeInstance& level = *hero.levelAttributeInstance;
    const LevelAttributeSO& levels = *level.GetModel();
    const LevelRulingSO& ruling = Shared<LevelRulingSO>();
    level.currentLevel = newLevel;
    level.currentAmount = 0;
    level.targetAmount = level.IsMaxLevel() ? ruling.startingExpPromotion
                                            : levels.targetAmount + (newLevel - 1) * ruling.expByLevelAugment;
    level.promotionsApplied = 0;
    while (hero.GetPromotionCap() < std::min(newLevel, levels.maxPromotionLevel)) ++level.promotionsApplied;
    GetNewCharacter(hero.GetModel());
    OnRecalculateTotalPower().Raise();
}

std::string UseHero(const Words& words) {
    const auto hero = FindHero(words[0]);
    const std::optional<double> level = ReadNumber(words[1]);
    if (!hero || !level) return "needs a hero and a level";
    SetLevel(*hero, static_cast<int>(*level));
    PlayerCharacterSelectionManager::EquipNewCharacter(hero);
    return {};
}

std::string Wear(const Words& ids) {
    for (const std::string& id : ids) {
        const auto gear = Obtain<GearSO>(id);
        if (!gear) return "no gear: " + id;
        EquipGear(gear);
    }
    return {};
}

std::string Recruit(const Words& ids) {
    Cards companions;
    for (const std::string& id : ids) companions.push_back(Obtain<CompanionSO>(id));
    CardLoadout* loadout = CardLoadout::Of(CardKind::Companion);
    if (!loadout || std::ranges::count(companions, nullptr) > 0)
        return "needs the main screen, and companions";
    loadout->EquipInOrder(companions);
    return {};
}

const RegisteredCommand commands[] = {
    {"hero ivy 40", "gives the player this hero at this level, and puts the hero into the fight", UseHero},
    {"wear rifle ...", "gives the player this gear and equips it", Wear},
    {"recruit dog ...", "gives the player these companions and equips them", Recruit},
};

// --- The well-off player ---

const RegisteredRichShare rich("heroes", [] {
    for (const auto& [id, level] :
         {std::pair{"rook", 37}, {"duke", 12}, {"ivy", 8}, {"doc", 21}, {"bison", 5}}) {
        SetLevel(*FindHero(id), level);
    }
    Wear({"ranger", "helmet_pilot", "tag_skull"});
    Recruit({"robot", "dog", "parrot"});
});

const RegisteredVisit visits[] = {
    RegisteredVisit("New bonus",
                    [] {
                        const auto& bonuses = GetCurrentCharacter().GetModel()->ownedCharacterEffects;
                        if (!bonuses.empty()) ShowNewBonus(&bonuses.front(), Big(8));
                    }),
    RegisteredVisit("Hero promotion",
                    [] {
                        SetLevel(GetCurrentCharacter(), GetCurrentCharacter().GetPromotionCap());
                        OpenScreen("Hero promotion");
                    }),
};

// --- Habits ---

Routine OpenHeroTab(std::string page) {
    co_await GoBack();
    co_await Press("Tabs/Hero");
    co_await Press("Hero/Tabs/" + page);
}

// Finds an open slot for gear that can be upgraded, or for which the player has something better.
const GearTypeSO* FindGearToTend() {
    if (!GetPlayerData()) return nullptr;
    const GearPlayerConfiguration& gear = GetPlayerData()->gearPlayerConfiguration;
    for (const auto& slot : gear.slots) {
        const auto best = gear.CalculateStrongestGear(slot->GearType());
        const bool canUpgrade =
            IsAnyUpgradeable(AsCards(gear.GetGearInstancesFilteredByType(slot->GearType())));
        if (slot->IsUnlocked && best && (canUpgrade || !best->isEquiped)) return slot->GearType();
    }
    return nullptr;
}

// Presses OK in all windows that have opened, until this control can be pressed again.
Routine ReturnTo(std::string control) {
    co_await Seconds(1);
    for (int tries = 0; tries < 3 && !CanPress(control); ++tries) co_await PressIfThere("OK");
}

Routine TendGear() {
    const GearTypeSO* type = FindGearToTend();
    if (!type) co_return;
    co_await OpenHeroTab("Hero");
    co_await Press("Gear slots/" + type->ID);
    if (OptimizeEquipmentAction::IsAllowed()) co_return co_await Press("Gear/Optimize");
    co_await Press("Gear/Upgrade all");
    co_await ReturnTo("Gear/Upgrade all");
    co_await Press("Gear/" +
                   GetPlayerData()->gearPlayerConfiguration.CalculateStrongestGear(type)->CardName());
    co_await Press("Gear/Chosen/Equip");
}

// The strongest companion that is not equipped, and the one that it should replace, if no slot is free. Both
// are null if a change would not help.
struct CompanionChange {
    std::shared_ptr<CompanionInstance> best, weakest;
};
CompanionChange FindCompanionChange() {
    if (!GetPlayerData()) return {};
    const CompanionPlayerConfiguration& companions = GetPlayerData()->companionPlayerConfiguration;
    CompanionChange change;
    for (const auto& companion : companions.instances) {
        if (companion->IsLocked()) continue;
        if (companion->isEquiped) {
            if (!change.weakest || CalculateDPS(*companion) < CalculateDPS(*change.weakest))
                change.weakest = companion;
        } else if (!change.best || CalculateDPS(*companion) > CalculateDPS(*change.best)) {
            change.best = companion;
        }
    }
    if (!companions.GetEquipableSlots().empty()) return {change.best, nullptr};
    const bool pays =
        change.best && change.weakest && CalculateDPS(*change.best) > CalculateDPS(*change.weakest);
    return pays ? change : CompanionChange();
}

Routine EquipCompanions() {
    co_await OpenHeroTab("Companions");
    for (CompanionChange change = FindCompanionChange(); change.best; change = FindCompanionChange()) {
        if (change.weakest) co_await Press("Companions page/" + change.weakest->CardName() + "/Remove");
        co_await Press("Companions page/" + change.best->CardName() + "/Equip");
    }
}

bool CanRaise(const PlayerInstance& hero) {
    if (!hero.IsUnlocked || hero.IsAtLastLevel()) return false;
    const auto promotion = PlayerCharacterGearManager::FindNextPromotion(hero);
    if (promotion) return PlayerCanAfford(promotion->gold) && PlayerCanAfford(promotion->manuals);
    return PlayerCanAfford({kinds::shards, 1});
}

// Finds the hero with the lowest level: the bonuses of all heroes count, and low levels are cheap.
const PlayerInstance* FindHeroToRaise() {
    if (!GetPlayerData()) return nullptr;
    const PlayerInstance* lowest = nullptr;
    for (const auto& hero : GetPlayerData()->charactersList) {
        if (CanRaise(*hero) && (!lowest || hero->GetLevel() < lowest->GetLevel())) lowest = hero.get();
    }
    return lowest;
}

const PlayerInstance& FindBestHero() {
    return **std::ranges::max_element(GetPlayerData()->charactersList, {}, [](const auto& hero) {
        return hero->IsUnlocked ? hero->GetLevel() : 0;
    });
}

Routine ChooseHero(const PlayerInstance& hero) {
    if (&hero == &GetCurrentCharacter()) co_return;
    co_await Press("Hero page/Heroes");
    co_await Press("Heroes/" + hero.CharacterName());
    co_await Press("Heroes/Action");
    co_await Press("Heroes/Close");
}

// Goes back to the best hero afterwards, because in Special Ops only the level of the chosen hero counts.
Routine RaiseHero() {
    const PlayerInstance* hero = FindHeroToRaise();
    if (!hero) co_return;
    co_await OpenHeroTab("Hero");
    co_await ChooseHero(*hero);
    if (hero->WaitsForPromotion()) {
        co_await Press("Hero page/Promote");
        co_await Press("Hero promotion/Promote");
        co_await ReturnTo("Hero page/Heroes");
    } else {
        co_await WaitFor([] { return CanPress("Hero page/Upgrade"); }, 2);
        const float seconds =
            std::min(holdSecondsPerShard * static_cast<float>(GetOwned(kinds::shards).amountInteger),
                     longestHoldSeconds);
        co_await Hold(FindShown("Hero page/Upgrade")->Get<Box>()->GetScreenArea().Center(), seconds);
    }
    co_await ChooseHero(FindBestHero());
}

const RegisteredHabit habits[] = {
    {"gear", 20, [] { return FindGearToTend() != nullptr; }, TendGear},
    {"companions", 30, [] { return FindCompanionChange().best != nullptr; }, EquipCompanions},
    {"hero", 45, [] { return FindHeroToRaise() != nullptr; }, RaiseHero},
};

}  // namespace
