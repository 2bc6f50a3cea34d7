// Who the player is, and the window in which he renames himself.

#include <fmt/format.h>

#include "characters/hero_pieces.h"
#include "characters/player_character_gear_manager.h"
#include "characters/player_profile_manager.h"
#include "engine/color_text.h"
#include "engine/interface/text_input.h"
#include "platform/application.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "startup/server/client_server_connection.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

void CopyIDAccount() {
    ShowNotice("ID copied to clipboard!");
    CopyToClipboard(ClientServerConnection::UserID());
}

const VIPLevelSO* FindNextVipLevel() {
    for (const VIPLevelSO* level : AllAssets<VIPLevelSO>()) {
        if (level->numericLevelRepresentation == GetVipLevel().numericLevelRepresentation + 1) return level;
    }
    return nullptr;
}

class ProfileWindow : public ISimplePanel {
    void Build() override {
        darkness = Darkness::Strong;
        Frame& panel = MakeWindow("Profile", {960, 950}, "icons/helmet");
        backdrop = &AddRoleBackdrop(panel, At(40, 84, 250, 250));
        portrait = &AddHeroHead(*backdrop, Fill(8));
        playerName = &AddLabel(panel, {Stretch(326, 40), Top(100, 66)}, "", {50, theme::text});
        Frame& levels = AddFrame(panel, At(324, 184, 380, 66), frames::pill, theme::well, 0.72f);
        totalLevels = &AddLabel(levels, {Stretch(18, 18), Stretch()}, "", {30, theme::softText});
        bestStage = &AddLabel(panel, {Stretch(326, 40), Top(268, 48)}, "", theme::detail);

        Frame& vip = AddFrame(panel, {Stretch(40, 40), Top(366, 190)}, frames::panel, theme::card);
        Image& shield = AddImage(vip, {Left(24, 132), Middle(132)}, "icons/vip_badge");
        vipLevel = &AddLabel(shield, {Middle(70), Middle(60, -4)}, "", {48, theme::text}, Align::Center);
        AddLabel(vip, {Stretch(180, 40), Top(24, 46)}, "VIP");
        vipBar = &AddSlider(vip, {Stretch(178, 40), Top(80, 70)}, theme::rare);
        vipExperience = &AddLabel(*vipBar, Fill(), "", theme::name, Align::Center);

        Frame& account = AddFrame(panel, {Stretch(40, 40), Top(586, 112)}, frames::panel, theme::well);
        accountID = &AddLabel(account, {Stretch(30, 220), Stretch()}, "", {32, theme::text});
        Button& copy = AddButton(account, "Copy", {Right(16, 192), Middle(80)}, theme::action);
        AddCaption(copy, "<size=44><sprite=icons/copy></size> Copy", {Stretch(12, 12), Stretch(6, 12)},
                   {28, theme::text});
        Button& rename = AddActionButton(panel, "Change name", {Stretch(40, 40), Bottom(60, 146)},
                                         theme::action, "Change name");

        copy.OnClick.Add(*this, CopyIDAccount);
        rename.OnClick.Add(*this, [] { OpenScreen("Name"); });
        Follow(GetPlayerProfile()->onNameUpdated);
        Follow(OnVipCalculated());
    }

    void Refresh() override {
        const CharacterUnitSO& hero = *GetCurrentCharacter().GetModel();
        backdrop->Show(*hero.roleCharacter);
        portrait->Show(hero);
        playerName->text = PlainText(GetPlayerProfile()->GetName());
        totalLevels->text = "<size=42><sprite=icons/star></size> All heroes " +
                            Colored(std::to_string(PlayerProfileManager::CountTotalLevels()), theme::number);
        const GlobalLevelProgression& best = GetPlayerData()->maxGlobalLevelProgression;
        if (best.currentLevelDifficulty) {
            bestStage->text = fmt::format("{} {}-{}", Capitalize(best.currentLevelDifficulty->difficultyName),
                                          best.currentRound, best.currentStage);
        }
        accountID->text = Colored("ID ", theme::mutedText) + PlainText(ClientServerConnection::UserID());
        ShowVip();
    }

    void ShowVip() {
        const VIPLevelSO& level = GetVipLevel();
        const VIPLevelSO* next = FindNextVipLevel();
        vipLevel->text = std::to_string(level.numericLevelRepresentation);
        if (!next) {
            vipBar->value = 1;
            vipExperience->text = "MAX";
            return;
        }
        const int from = level.maxExperience, to = std::max(next->maxExperience, from + 1);
        const int experience = std::clamp(GetVipExperience(), from, to);
        vipBar->value = static_cast<float>(experience - from) / static_cast<float>(to - from);
        vipExperience->text = fmt::format("{}/{}", experience, to);
    }

    RoleBackdrop* backdrop = nullptr;
    PlayerUIAvatar* portrait = nullptr;
    Label *playerName = nullptr, *totalLevels = nullptr, *bestStage = nullptr, *vipLevel = nullptr,
          *vipExperience = nullptr, *accountID = nullptr;
    Slider* vipBar = nullptr;
};
const RegisteredWindow<ProfileWindow> profileWindow("Profile");

class NameWindow : public ISimplePanel {
    void Build() override {
        darkness = Darkness::Strong;
        Frame& panel = MakeWindow("Change name", {860, 500});
        Frame& field = AddFrame(panel, {Stretch(50, 50), Top(100, 116)}, frames::panel, theme::deepWell);
        field.GetObject().name = "Field";
        nameChangeIP = &field.GetObject().Add<TextInput>();
        nameChangeIP->maximumLetters = PlayerProfileInstance::longestName;
        nameChangeIP->label = AddLabel(field, Fill(20), "", {46, theme::text}, Align::Center);
        AddLabel(panel, {Stretch(50, 50), Top(228, 44)},
                 fmt::format("Up to {} letters, without blanks", PlayerProfileInstance::longestName),
                 theme::small, Align::Center);
        Button& accept = AddActionButton(panel, "Accept", {Middle(480), Bottom(48, 136)}, theme::buy, "OK");
        accept.OnClick.Add(*this, [this] {
            if (!IsOpen()) return;
            PlayerProfileManager::Rename(nameChangeIP->text);
            Hide();
        });
    }

    void Opened() override {
        nameChangeIP->SetText("");
        nameChangeIP->Focus();
    }

    TextInput* nameChangeIP = nullptr;
};
const RegisteredWindow<NameWindow> nameWindow("Name");

}  // namespace
