// The windows in which players see their profile and change their name.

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
#include "widgets/celebration.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

void CopyIDAccount() {
    ShowNotice("ID copied to clipboard!");
    CopyToClipboard(ClientServerConnection::PublicID());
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
        Frame& panel = MakeWindow("Profile", {960, 1190}, "icons/helmet");
        BuildBanner(panel);
        totalLevels = &AddFeat(panel, Left(32, 440), "icons/star", "Hero levels");
        bestStage = &AddFeat(panel, Right(32, 440), "icons/flag", "Best stage");
        BuildVip(panel);

        Frame& account = AddFrame(panel, {Stretch(32, 32), Top(876, 112)}, frames::panel, theme::well);
        accountID = &AddLabel(account, {Stretch(30, 220), Stretch()}, "", {32, theme::text});
        Button& copy = AddButton(account, "Copy", {Right(16, 192), Middle(80)}, theme::action);
        AddCaption(copy, "<size=44><sprite=icons/copy></size> Copy", {Stretch(12, 12), Stretch(6, 12)},
                   {28, theme::text});
        Button& rename = AddActionButton(panel, "Change name", {Middle(600), Bottom(40, 132)}, theme::action,
                                         "Change name");

        copy.OnClick.Add(*this, CopyIDAccount);
        rename.OnClick.Add(*this, [] { OpenScreen("Name"); });
        Follow(GetPlayerProfile()->onNameUpdated);
        Follow(OnVipCalculated());
    }

    void BuildBanner(Frame& panel) {
        banner = &AddFrame(panel, {Stretch(32, 32), Top(80, 404)}, frames::panel, theme::card);
        AddImage(*banner, {Stretch(8, 8), Bottom(8, 310)}, "camp_skyline/skyline").stretched = true;
        Frame& mount = AddFrame(*banner, {Middle(276), Top(28, 276)}, frames::panel, theme::number);
        backdrop = &AddRoleBackdrop(mount, Fill(14));
        portrait = &AddHeroHead(*backdrop, Fill(8));
        role = &AddImage(mount, {Right(-34, 96), Top(-14, 96)}, "");
        Frame& plate = AddFrame(*banner, {Middle(680), Bottom(26, 96)}, frames::pill, theme::deepWell);
        playerName = &AddLabel(plate, {Stretch(36, 36), Stretch()}, "", theme::title, Align::Center);
    }

    // Returns the label for the value.
    static Label& AddFeat(Frame& panel, Span across, const char* icon, const char* name) {
        Frame& card = AddFrame(panel, {across, Top(500, 156)}, frames::panel, theme::card);
        AddImage(card, {Left(22, 100), Middle(100)}, icon);
        AddLabel(card, {Stretch(136, 20), Top(26, 40)}, name, theme::small);
        return AddLabel(card, {Stretch(136, 30), Top(66, 64)}, "", {50, theme::number});
    }

    void BuildVip(Frame& panel) {
        Frame& vip = AddFrame(panel, {Stretch(32, 32), Top(672, 188)}, frames::panel,
                              Mix(theme::rare, theme::panel, 0.4f));
        AddGlow(vip, {Left(6, 176), Middle(176)}, theme::number.WithAlpha(0.5f));
        Image& shield = AddImage(vip, {Left(22, 144), Middle(144)}, "icons/vip_badge");
        vipLevel = &AddLabel(shield, {Middle(76), Middle(64, -4)}, "", theme::title, Align::Center);
        AddLabel(vip, {Stretch(190, 40), Top(26, 50)}, "VIP", {44, theme::number});
        vipBar = &AddSlider(vip, {Stretch(186, 32), Top(86, 68)}, theme::number);
        vipExperience = &AddLabel(*vipBar, Fill(), "", theme::name, Align::Center);
    }

    void Refresh() override {
        const CharacterUnitSO& hero = *GetCurrentCharacter().GetModel();
        backdrop->Show(*hero.roleCharacter);
        banner->color = Mix(hero.roleCharacter->colorRole, theme::panel, 0.3f);
        role->picture = hero.roleCharacter->spriteRole;
        portrait->Show(hero);
        playerName->text = PlainText(GetPlayerProfile()->GetName());
        totalLevels->text = std::to_string(PlayerProfileManager::CountTotalLevels());
        const GlobalLevelProgression& best = GetPlayerData()->maxGlobalLevelProgression;
        if (best.currentLevelDifficulty) {
            bestStage->text = fmt::format("{} {}-{}", Capitalize(best.currentLevelDifficulty->difficultyName),
                                          best.currentRound, best.currentStage);
        }
        accountID->text = Colored("ID ", theme::mutedText) + ClientServerConnection::PublicID();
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

    Frame* banner = nullptr;
    Image* role = nullptr;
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
                 fmt::format("Up to {} characters, no spaces", PlayerProfileInstance::longestName),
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
