// The SOCIAL tab. Until the game has guilds, it leads to the game's community.

#include <fmt/format.h>

#include "engine/content/named_asset.h"
#include "records/characters/characters.h"
#include "records/onboarding/lessons.h"
#include "startup/settings/settings_manager.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/simple_panel.h"

namespace {

const NamedAsset<CharacterUnitSO> leftHero("ivy"), middleHero("rook"), rightHero("doc");

// A tab with a curtain of its own, so that the other tabs can still be pressed.
class GuildComingSoonPopupAction : public ISimplePanel {
    void Build() override {
        Box& page = MakeTabPage(0, WindowLayer::TallTab);
        AddPlain(page, Fill(), theme::curtain.WithAlpha(0.5f));
        const WindowParts window = AddWindow(page, "Social", {960, 980}, "icons/community");
        comingSoonContainer = &window.view;
        CloseOn(window.close);
        BuildHeroes(window.panel);
        AddParagraph(window.panel, {Stretch(), Top(540, 70)}, "Coming soon!", theme::title);
        AddParagraph(window.panel, {Stretch(), Top(614, 50)},
                     "Until then, meet everybody here:", theme::detail);

        Button& discordButton =
            AddButton(window.panel, "Community", {Stretch(64, 64), Bottom(70, 170)}, theme::action);
        AddCaption(discordButton, "<size=104><sprite=icons/community></size> Community",
                   {Stretch(), Stretch(10, 24)}, theme::title);
        Frame& gift =
            AddFrame(discordButton, {Right(40, 222), Top(-36, 70)}, frames::pill, theme::well, 0.72f);
        AddLabel(gift, Fill(12),
                 fmt::format("<size=52><sprite=icons/gem></size> x{}", SettingsManager::communityGems),
                 theme::amount, Align::Center);
        gemsToGiveObject = &gift.GetObject();
        gemsToGiveObject->name = "Gift";
        discordButton.OnClick.Add(*this, [this] {
            if (auto* settings = Singleton<SettingsManager>::get()) settings->GoToDiscord();
            Refresh();
        });
    }

    static void BuildHeroes(Parent panel) {
        AddImage(panel, {Middle(640), Top(-20, 640)}, "summons/glow", theme::selected.WithAlpha(0.45f));
        AddFrame(panel, {Middle(780), Top(462, 50)}, frames::disc, theme::well);
        PlayerUIAvatar& left = AddHeroPicture(panel, {Middle(260, -270), Top(170, 320)});
        left.ShowPortrait(*leftHero);
        left.GetObject().scale.x = -1;  // mirrored: the outer heroes stand back to back
        AddHeroPicture(panel, {Middle(260, 270), Top(170, 320)}).ShowPortrait(*rightHero);
        AddHeroPicture(panel, {Middle(320, -20), Top(100, 400)}).ShowPortrait(*middleHero);
    }

    void Opened() override {
        if (IsLessonRunning()) return Hide();
        comingSoonContainer->Show();
    }
    void Closed() override { comingSoonContainer->Hide(); }
    void Refresh() override { gemsToGiveObject->SetActive(SettingsManager::IsCommunityRewardWaiting()); }

    ViewContainer* comingSoonContainer = nullptr;
    Object* gemsToGiveObject = nullptr;
};
const RegisteredWindow<GuildComingSoonPopupAction> socialTab("Social");

}  // namespace
