// The screen before the fight: the stands with their heroes, the roster to choose from, and the FIGHT button.

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "engine/color_text.h"
#include "engine/interface/screens.h"
#include "modes/worldboss/world_boss_manager.h"
#include "modes/worldboss/world_boss_screens.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/canvas_order.h"
#include "widgets/cost_button.h"
#include "widgets/sounds.h"
#include "widgets/timer_object.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float headHeight = 112, deckTop = 2 * partyGapMiddle - headHeight;
constexpr Vec2 slotSize = {196, 200}, cardSize = {246, 282};
constexpr float leaveSeconds = 0.35f;

const Sound equipSound("equip");

using Hero = WorldBossParty::Hero;

// Adds a picture that shows a hero from the belt up.
PlayerUIAvatar& AddBust(Frame& ground, float height) {
    Box& window = AddBox(ground, Fill(7), "Bust");
    window.clips = true;
    return AddHeroPicture(window, {Middle(height, -height * 0.06f), Top(-height * 0.06f, height * 1.42f)});
}

Color Ground(const RoleSO& role) { return Mix(role.colorRole, theme::card, 0.4f); }

// A card of the roster. Pressing it puts the hero on the first free stand.
class WorldBossPlayerCharacterPanelController : public LiveView {
public:
    WorldBossPlayerCharacterPanelController(WorldBossParty& party, Hero hero)
        : party(party), hero(std::move(hero)) {}

private:
    void Build() override {
        const CharacterUnitSO& model = *hero->GetModel();
        Button& card = AddBareButton(*this, model.ID, Fill());
        AddFrame(card, Fill(), frames::panel, theme::card, 0.75f);
        Frame& ground = AddFrame(card, {Stretch(14, 14), Top(14, 168)}, frames::panel,
                                 Ground(*model.roleCharacter), 0.5f);
        AddBust(ground, 168).ShowPortrait(model);
        AddImage(ground, {Right(-6, 60), Bottom(-6, 60)}, model.roleCharacter->spriteRole);
        AddLabel(card, {Stretch(12, 12), Top(186, 44)}, model.nameCharacter, {34, theme::text},
                 Align::Center);
        const RankSO& rank = *model.rankCharacter;
        AddLabel(
            card, {Stretch(14, 14), Top(230, 34)},
            fmt::format("Lv {} <color={}>{}", hero->GetLevel(), WriteColor(rank.colorRank), rank.nameRank),
            {25, theme::number}, Align::Center);
        equippedMask =
            &AddFrame(card, Fill(), frames::panel, theme::deepWell.WithAlpha(0.62f), 0.75f).GetObject();
        tick = &AddImage(*equippedMask, {Middle(110), Top(44, 110)}, "icons/check").GetObject();

        card.OnClick.Add(*this, &WorldBossPlayerCharacterPanelController::Choose);
        Follow(party.OnChanged);
    }

    void Choose() {
        if (party.IsEquipped(hero)) return;
        if (!party.SetCharacterOnPlatformSlot(hero)) return ShowNotice("All stands are taken.");
        PlayOneShotUI(equipSound);
    }

    void Refresh() override {
        if (party.IsEquipped(hero) && !equippedMask->IsActiveItself()) Swell(*tick, 0.6f);
        equippedMask->SetActive(party.IsEquipped(hero));
    }

    WorldBossParty& party;
    const Hero hero;
    Object *equippedMask = nullptr, *tick = nullptr;
};

// The card of a stand. Pressing it takes the hero off the stand.
class SlotCard : public LiveView {
public:
    SlotCard(WorldBossParty& party, const WorldBossCharacterPlatformSlot& slot) : party(party), slot(slot) {}

private:
    void Build() override {
        Button& card = AddBareButton(*this, slot.place->ID, Fill());
        frame = &AddFrame(card, Fill(), frames::panel, theme::panel, 0.7f);
        ground = &AddFrame(card, {Stretch(12, 12), Top(12, 140)}, frames::panel, theme::well, 0.45f);
        avatar = &AddBust(*ground, 140);
        plus = &AddImage(*ground, Center(64, 64), "icons/plus", theme::mutedText).GetObject();
        nameText = &AddLabel(card, {Stretch(12, 12), Bottom(10, 38)}, "", {28, theme::text}, Align::Center);
        AddImage(card, {Right(-8, 62), Top(-12, 62)}, slot.roleBoosted->spriteRole);

        card.OnClick.Add(*this, &SlotCard::TakeOff);
        Follow(party.OnChanged);
    }

    void TakeOff() {
        if (slot.CharacterReference) return party.UnequipCharacter(Hero(slot.CharacterReference));
        ShowNotice(fmt::format("{} heroes get +{}% attack on this stand.", slot.roleBoosted->nameRole,
                               GetWorldBoss().percentBonusRoleBoost));
    }

    void Refresh() override {
        const CharacterUnitSO* model =
            slot.CharacterReference ? slot.CharacterReference->GetModel() : nullptr;
        if (model && model != shown) {
            avatar->ShowPortrait(*model);
            Swell(GetObject());
        }
        shown = model;
        avatar->GetObject().SetActive(model != nullptr);
        plus->SetActive(!model);
        frame->color = slot.IsBoosted() ? slot.roleBoosted->colorRole : model ? theme::card : theme::panel;
        ground->color = model ? Ground(*model->roleCharacter) : theme::well;
        nameText->text = model ? model->nameCharacter : "Empty";
        nameText->color = model ? theme::text : theme::mutedText;
    }

    WorldBossParty& party;
    const WorldBossCharacterPlatformSlot& slot;
    const CharacterUnitSO* shown = nullptr;
    Frame *frame = nullptr, *ground = nullptr;
    PlayerUIAvatar* avatar = nullptr;
    Object* plus = nullptr;
    Label* nameText = nullptr;
};

class PartyScreen : public LiveView {
public:
    explicit PartyScreen(WorldBossManager& manager) : manager(manager) {}

    // A phone can be folded at any time.
    void Update() override {
        roster->columns = static_cast<int>((GetScreenSize().x - 50) / (cardSize.x + 10));
    }

private:
    void Build() override {
        BuildHead();
        deck = &AddPlain(*this, {Stretch(), Stretch(deckTop, 0)}, theme::back).GetObject();
        AddImage(*deck, {Stretch(), Top(0, 6)}, "", theme::ink);
        BuildCards();

        Box& foot = AddBox(*deck, {Middle(1032), Bottom(30, 148)}, "Foot");
        AddActionButton(foot, "Autofill", {Left(0, 330), Stretch()}, theme::action, "Autofill")
            .OnClick.Add(*this, [this] {
                PlayOneShotUI(equipSound);
                manager.party.AutofillParty();
            });
        fightButton = &AddCostButton(foot, "Fight", {Stretch(346, 0), Stretch()});
        fightButton->button->OnClick.Add(*this, &PartyScreen::FightPressed);
        Follow(GetWallet().OnResourcesUpdate);
        manager.OnStageChanged.Add(*this, &PartyScreen::Leave);
    }

    void BuildHead() {
        head = &AddPlain(*this, {Stretch(), Top(0, headHeight)}, theme::bar).GetObject();
        AddImage(*head, {Stretch(), Bottom(0, 6)}, "", theme::ink);
        AddLabel(*head, {Left(34, 420), Stretch(0, 4)}, "WORLD BOSS", {50, theme::text});
        Frame& pill = AddFrame(*head, {Right(340, 210), Middle(62, -3)}, frames::pill, theme::deepWell, 0.7f);
        AddImage(pill, {Left(-20, 84), Middle(84)}, kinds::worldBossTickets->resourceIcon);
        worldbossTicketsText = &AddLabel(pill, {Stretch(66, 20), Stretch()}, "", theme::name, Align::Center);

        AddTimer(AddClockPill(*head, {Right(12, 380), Top(headHeight + 12, 54)}), "Week ends in ")
            .SetGoalTimeAtWeeklyReset();

        AddHeadButton("Leaderboard", 2, theme::quiet, "icons/trophy").OnClick.Add(*this, [] {
            OpenScreen("Leaderboard", "World Boss");
        });
        AddHeadButton("Info", 1, theme::action, "icons/info").OnClick.Add(*this, [] {
            OpenScreen("Boss prizes");
        });
        AddHeadButton("Close", 0, theme::danger, "icons/cross").OnClick.Add(*this, [this] {
            // Another finger may have started the fight, and paid for it, at the same moment.
            if (manager.GetStage() == WorldBossManager::Stage::Choosing) manager.Exit();
        });
    }

    Button& AddHeadButton(const std::string& name, float fromRight, Color color, const std::string& icon) {
        Button& button = AddButton(*head, name, {Right(12 + fromRight * 102, 88), Middle(88, -3)}, color);
        AddImage(button, {Middle(54), Middle(54, -4)}, icon);
        return button;
    }

    void BuildCards() {
        WorldBossParty& party = manager.party;
        Arrange& row = AddRow(*deck, {Stretch(), Top(24, slotSize.y)});
        for (const WorldBossCharacterPlatformSlot& slot : party.slots)
            AddBox(row, At(0, 0, slotSize.x, slotSize.y), "Stand").GetObject().Add<SlotCard>(party, slot);
        if (party.slots.empty())
            AddParagraph(*deck, {Stretch(60, 60), Top(24, slotSize.y)}, "The giant sleeps. Come back later.");

        Frame& well = AddFrame(*deck, {Stretch(12, 12), Stretch(238, 198)}, frames::panel, theme::panel);
        const ScrollParts list = AddScrollList(well, Fill(18), 10);
        roster = &list.arrange;
        for (const Hero& hero : party.roster) {
            AddBox(list.content, At(0, 0, cardSize.x, cardSize.y), "Roster")
                .GetObject()
                .Add<WorldBossPlayerCharacterPanelController>(party, hero);
        }
    }

    void Refresh() override {
        const int tickets = WorldBossManager::CountTickets();
        worldbossTicketsText->text = std::to_string(tickets);
        fightButton->Show(kinds::worldBossTickets->resourceIcon, "1", Affords(tickets > 0));
    }

    void FightPressed() {
        if (WorldBossManager::CountTickets() <= 0)
            return ShowNotice("No tickets left. New ones come every day.");
        if (manager.party.CheckNumberCharactersOnPlatforms() == 0)
            return ShowNotice("Put a hero on a stand first.");
        manager.StartFight();
    }

    void Leave() {
        manager.OnStageChanged.RemoveAll(*this);
        GetObject().Add<Group>().interactable = false;
        tween::MoveLocalY(*head, head->position.y - 2 * headHeight, leaveSeconds).SetEase(Ease::InQuad);
        tween::MoveLocalY(*deck, deck->position.y + GetScreenSize().y - deckTop, leaveSeconds)
            .SetEase(Ease::InQuad)
            .OnComplete([this] { GetObject().SetActive(false); });
    }

    WorldBossManager& manager;
    Arrange* roster = nullptr;
    Object *head = nullptr, *deck = nullptr;
    Label* worldbossTicketsText = nullptr;
    CostButton* fightButton = nullptr;
};

}  // namespace

void BuildPartyScreen(WorldBossManager& manager) {
    CreateCanvas("Party", canvas_order::fightDisplays,
                 [&](Object& canvas) { canvas.Add<PartyScreen>(manager); });
}
