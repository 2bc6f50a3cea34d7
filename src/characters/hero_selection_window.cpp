// The window with all heroes, owned or not. It shows the facts of the chosen hero, and one button for what
// the player can do with him now.

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "characters/hero_pieces.h"
#include "characters/player_character_gear_manager.h"
#include "characters/player_character_selection_manager.h"
#include "engine/color_text.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

namespace Selection = PlayerCharacterSelectionManager;
using Selection::Action;

constexpr Vec2 panelSize = {240, 304};

const Sound equipSound("equip"), boughtSound("level_up");

// One hero in the list.
class PlayerCharacterPanelController : public Component {
public:
    void Build(const CharacterUnitSO& model) {
        selectionMark = &AddFrame(*this, Fill(-9), frames::ring, theme::number).GetObject();
        backdrop = &AddFrame(*this, Fill(), frames::panel, theme::card, 0.72f);
        PlayerUIAvatar& head = AddHeroHead(*this, {Stretch(8, 8), Stretch(8, 84)});
        head.GetPicture().size = 0.7f;
        head.ShowPortrait(model);
        head.Idle(Play::Once);
        Frame& plate = AddFrame(*this, {Stretch(8, 8), Bottom(8, 80)}, frames::flat, theme::back, 0.3f);
        shade = &AddFrame(*this, Fill(4), frames::flat, theme::deepWell.WithAlpha(0.45f), 0.6f).GetObject();
        nameText = &AddLabel(*this, {Stretch(12, 12), Bottom(48, 38)}, "", {30, theme::text}, Align::Center);
        rankText = &AddLabel(*this, {Stretch(12, 12), Bottom(12, 36)}, "", {28, theme::text}, Align::Center);
        levelText = &AddLabel(*this, At(16, 12, 130, 38), "", {28, theme::number});
        unowned = &AddImage(*this, At(12, 12, 54, 54), "icons/lock").GetObject();
        roleSprite = &AddImage(*this, {Right(10, 52), Top(10, 52)}, "");
        equipped = &AddBadge(AddBox(plate, At(0, -34, 34, 10)), Badge::InUse, 54);
    }

    void SetCharacterInfo(const PlayerInstance& character, const PlayerInstance& focused) {
        const CharacterUnitSO& model = *character.GetModel();
        backdrop->color = FindGroundColor(*model.roleCharacter);
        nameText->text = character.CharacterName();
        rankText->text = DescribeRarity(model);
        levelText->text = character.IsUnlocked ? fmt::format("LV {}", character.GetLevel()) : "";
        roleSprite->picture = model.roleCharacter->spriteRole;
        shade->SetActive(!character.IsUnlocked);
        unowned->SetActive(!character.IsUnlocked);
        equipped->SetActive(&character == &GetCurrentCharacter());
        selectionMark->SetActive(&character == &focused);
    }

private:
    Frame* backdrop = nullptr;
    Label *nameText = nullptr, *levelText = nullptr, *rankText = nullptr;
    Image* roleSprite = nullptr;
    Object *shade = nullptr, *unowned = nullptr, *equipped = nullptr, *selectionMark = nullptr;
};

class PlayerCharacterSelectionUIController : public ISimplePanel {
    // --- Layout ---

    void Build() override {
        Frame& panel = MakeWindow("Heroes", {1040, 1790});
        const CounterParts counter =
            AddCounter(panel, "More gems", At(28, 22, 270, 58), kinds::gems->resourceIcon);
        counter.more.OnClick.Add(*this, [] { GetWallet().OnResourceMissing.Raise(kinds::gems); });
        gems = &counter.amount;

        stage = &AddHeroStage(panel, At(24, 94, 470, 520), 410, 62);
        Box& facts = AddBox(panel, {Stretch(516, 24), Top(94, 520)});
        nameText = &AddLabel(facts, {Stretch(), Top(4, 62)}, "", theme::title);
        levelText = &AddLabel(facts, {Stretch(), Top(68, 46)}, "");
        uniqueSkill = &AddUniqueSkillPanel(facts, {Stretch(), Top(128, 146)});
        AddLabel(facts, {Stretch(), Top(282, 38)}, "Bonuses", theme::small, Align::Center);
        bonuses = &AddBonusRows(facts, {Middle(bonusRowsSize.x), Bottom(0, bonusRowsSize.y)});

        CreateAllCharacters(AddScrollList(panel, {Stretch(10, 10), Stretch(624, 186)}));
        actionButton = &AddButton(panel, "Action", {Stretch(24, 24), Bottom(26, 150)}, theme::action);
        actionText = &AddCaption(*actionButton, "", {Stretch(30, 30), Stretch(10, 20)}, theme::title);
        buyCharacterParticles = &AddConfetti(*this);

        actionButton->OnClick.Add(*this, &PlayerCharacterSelectionUIController::Act);
        GetWallet().OnResourcesUpdate.Add(*this, [this] {
            if (IsOpen()) ShowAction();
        });
        Follow(OnNewCharacterEquipped());
        Follow(OnNewCharacterGetted());
    }

    void CreateAllCharacters(const ScrollParts& list) {
        list.arrange.columns = 4;
        list.arrange.gap = {12, 14};
        list.arrange.rim = {12, 12};
        for (const auto& character : GetPlayerData()->charactersList) {
            Button& button =
                AddBareButton(list.content, character->CharacterName(), At(0, 0, panelSize.x, panelSize.y));
            button.OnClick.Add(*this, [this, index = panels.size()] { SetCurrentCharacterInfo(index); });
            panels.push_back(&button.GetObject().Add<PlayerCharacterPanelController>());
            panels.back()->Build(*character->GetModel());
        }
    }

    // --- What it shows ---

    const std::shared_ptr<PlayerInstance>& GetFocused() const {
        return GetPlayerData()->charactersList[focus];
    }

    void Opened() override {
        const auto& characters = GetPlayerData()->charactersList;
        focus = std::ranges::find(characters, GetPlayerData()->currentPlayerCharacter) - characters.begin();
    }

    void Refresh() override {
        const PlayerInstance& character = *GetFocused();
        const CharacterUnitSO& model = *character.GetModel();
        for (std::size_t i = 0; i < panels.size(); ++i) {
            panels[i]->SetCharacterInfo(*GetPlayerData()->charactersList[i], character);
        }
        stage->ShowPortrait(model);
        nameText->text = character.CharacterName();
        const std::string level = character.IsUnlocked
                                      ? Colored(fmt::format("LV {}", character.GetLevel()), theme::number)
                                      : Colored("Unowned", theme::cannotPay);
        levelText->text = level + "  " + DescribeRarity(model);
        uniqueSkill->SetUniqueSkillInfo(model.uniqueSkill);
        SetupOwnedEffects(*bonuses, character);
        ShowAction();
    }

    void ShowAction() {
        gems->text = GetOwned(kinds::gems).ToString();
        switch (Selection::FindAction(*GetFocused())) {
            case Action::InUse:
                return SetButton(theme::disabled, "Equipped");
            case Action::Equip:
                return SetButton(theme::action, "Equip");
            case Action::Obtain:
                return SetButton(theme::special, "Get");
            case Action::CannotObtain:
                return SetButton(theme::disabled, "<size=76><sprite=icons/lock></size> Get");
            case Action::Buy:
                return ShowPrice(Selection::GetGemPrice(*GetFocused()));
        }
    }

    void ShowPrice(const ResourceAmount& price) {
        const bool canPay = PlayerCanAfford(price);
        SetButton(canPay ? theme::buy : theme::disabled,
                  fmt::format("<size=92><sprite={}></size> {}", price.GetModel()->resourceIcon,
                              Colored(price.ToString(), canPay ? theme::text : theme::cannotPay)));
    }

    void SetButton(Color color, std::string text) {
        actionButton->GetObject().Get<Frame>()->color = color;
        actionText->text = std::move(text);
    }

    // --- What it does ---

    void SetCurrentCharacterInfo(std::size_t index) {
        focus = index;
        Refresh();
        Swell(stage->avatar->GetObject(), 0.06f);
    }

    void Act() {
        const std::shared_ptr<PlayerInstance> character = GetFocused();
        switch (Selection::FindAction(*character)) {
            case Action::InUse:
                return ShowNotice(character->CharacterName() + " is already fighting.");
            case Action::Equip:
                Selection::EquipNewCharacter(character);
                return Celebrate(equipSound);
            case Action::Buy:
                if (!Selection::MethodGems(*character)) return;
                buyCharacterParticles->Throw();
                return Celebrate(boughtSound);
            case Action::Obtain:
                return Selection::FollowMethod(*character);
            case Action::CannotObtain:
                return ShowNotice(Selection::ExplainCannotObtain(*character));
        }
    }

    void Celebrate(AudioClip* sound) {
        stage->TriggerLevelUpVFX();
        PlayOneShotUI(sound);
        VibrationManager::Medium();
    }

    std::size_t focus = 0;  // index in the player's list of characters
    std::vector<PlayerCharacterPanelController*> panels;
    PlayerCharacterView* stage = nullptr;
    CharacterUniqueSkillController* uniqueSkill = nullptr;
    CharacterOwnedEffectsController* bonuses = nullptr;
    Label *gems = nullptr, *nameText = nullptr, *levelText = nullptr, *actionText = nullptr;
    Button* actionButton = nullptr;
    Confetti* buyCharacterParticles = nullptr;
};
const RegisteredWindow<PlayerCharacterSelectionUIController> heroSelectionWindow("Heroes");

}  // namespace
