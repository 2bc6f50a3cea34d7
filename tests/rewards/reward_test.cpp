#include "rewards/reward.h"

#include "cards/chests/chest_earnings.h"
#include "engine/drawing/pictures.h"
#include "main_mode.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/player/resource_kinds.h"
#include "widgets/simple_panel.h"

namespace {

double CountManuals() {
    double manuals = 0;
    for (const RoleSO* role : AllAssets<RoleSO>()) manuals += Owned(role->promotionResource);
    return manuals;
}

double CountHeroes() {
    return static_cast<double>(
        std::ranges::count(GetPlayerData()->charactersList, true, &PlayerInstance::IsUnlocked));
}

using RewardTest = MainModeTest;

TEST_F(RewardTest, EveryKindIsPaidAndHasAPicture) {
    const struct {
        Reward reward;
        std::string icon, amount, name;
        double (*count)();
        double paid;
    } cases[] = {
        {ResourceAmount(kinds::gems, 5), "icons/gem", "x5", "Gems", [] { return Owned(kinds::gems); }, 5},
        {HoursOfGold{2.125f}, "offers/idle_gold", "2.13h", "Gold", [] { return Owned(kinds::gold); },
         CalculateEarnings(127).ToDouble()},
        {RandomCards{35}, "icons/cards", "x35", "Cards", [] { return double(CountCopies()); }, 35},
        {CardCopies{FindAsset<GearSO>("ranger"), 5}, "soldier_weapons/ranger_card", "x5", "Ranger Mk II",
         [] { return double(FindPlayerCard(FindAsset<GearSO>("ranger"))->Level->currentAmount); }, 5},
        {Manuals{10}, "offers/manuals", "x10", "Manuals", CountManuals, 10},
        {NewHero{FindAsset<CharacterUnitSO>("doc")}, "", "", "Doc", CountHeroes, 1},
    };
    static_assert(std::size(cases) == std::variant_size_v<Reward>, "each kind needs a case");
    for (const auto& [reward, icon, amount, name, count, paid] : cases) {
        SCOPED_TRACE(name);
        const RewardFace face = Describe(reward, "x");
        EXPECT_EQ(std::tie(face.icon, face.amount, face.name), std::tie(icon, amount, name));
        EXPECT_NE(face.hero == nullptr, icon.empty());
        EXPECT_TRUE(face.hero || HasPicture(icon)) << icon;

        const double before = count();
        Give(reward);
        EXPECT_NEAR(count() - before, paid, paid / 100);
        EXPECT_EQ(!ListOpenWindows().empty(), face.isSurprise);
        CloseAllScreens();
    }
}

}  // namespace
