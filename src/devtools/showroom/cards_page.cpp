// A card in every rarity and state.

#include <fmt/format.h>

#include "devtools/showroom/showroom_page.h"
#include "engine/interface/screens.h"
#include "widgets/card_view.h"

namespace {

class CardsPage : public ShowroomPage {
    const char* GetTitle() const override { return "Cards"; }

    CardView& AddCardTo(Box& box, int index, const std::string& frame, const std::string& picture) {
        const Vec2 corner = {171.0f * static_cast<float>(index % 6), 216.0f * static_cast<float>(index / 6)};
        CardView& card = AddCard(box, fmt::format("{} {}", frame, index), corner + Vec2{6, 10}, 156);
        card.Show(
            {.frame = "frames/card_" + frame, .picture = picture, .level = 18, .copies = 9, .needed = 15});
        for (Button* button : {card.button, card.add, card.takeOut}) Live(*button);
        return card;
    }

    void Build() override {
        Box& rarities = AddSection("Rarities", 400);
        const std::pair<const char*, const char*> cards[] = {
            {"common", "soldier_weapons/pistol_card"},
            {"uncommon", "soldier_weapons/shotgun_card"},
            {"rare", "soldier_weapons/rifle_card"},
            {"epic", "soldier_weapons/flamethrower_card"},
            {"legendary", "soldier_weapons/laser_card"},
            {"mythic", "soldier_weapons/rocket_launcher_card"},
            {"unique", "helmets/mech_card"}};
        for (int i = 0; i < 7; ++i) AddCardTo(rarities, i, cards[i].first, cards[i].second);

        Box& states = AddSection("States", 430);
        using Mark = CardView::Mark;
        AddCardTo(states, 0, "rare", "soldier_weapons/minigun_card").SetMark(Mark::InUse);
        AddCardTo(states, 1, "epic", "soldier_weapons/laser_card").SetMark(Mark::Better);
        AddCardTo(states, 2, "uncommon", "companions/cat_card").SetMark(Mark::Add);
        AddCardTo(states, 3, "uncommon", "companions/dog_card").SetMark(Mark::TakeOut);
        AddCardTo(states, 4, "epic", "soldier_weapons/shotgun_card").SetSelected(true);
        AddCardTo(states, 5, "legendary", "helmets/mech_card").SetLocked(true);
        AddCardTo(states, 6, "legendary", "cards/skill_medals").SetNew(true);
        AddCardTo(states, 7, "rare", "soldier_weapons/flamethrower_card")
            .Show({.frame = "frames/card_rare",
                   .picture = "soldier_weapons/flamethrower_card",
                   .level = 18,
                   .copies = 17,
                   .needed = 15,
                   .kind = "icons/bullet"});

        Box& large = AddSection("Any size", 460);
        CardView& card = AddCard(large, "Large card", {10, 0}, 400);
        card.Show({.frame = "frames/card_legendary",
                   .picture = "soldier_weapons/minigun_card",
                   .level = 24,
                   .copies = 9,
                   .needed = 15,
                   .kind = "icons/bullet"});
        Live(*card.button);
    }
};

const RegisteredScreen page("Showroom cards", [](Object& screen) { screen.Add<CardsPage>(); });

}  // namespace
