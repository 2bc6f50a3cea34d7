#include "characters/profile_head.h"

#include "characters/player_character_gear_manager.h"
#include "characters/player_character_selection_manager.h"
#include "player/feature_lock.h"
#include "records/player/player.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

class ProfileHead : public LiveView {
    void Build() override {
        Button& portrait = AddBareButton(*this, "Profile", At(20, 20, 104, 104));
        face = &AddHeroHead(AddTile(portrait, Fill(), theme::selected, "").frame, Fill(8));
        playerName = &AddLabel(*this, At(138, 26, 190, 44), "", {31, theme::text});
        portrait.OnClick.Add(*this, [] {
            if (FeatureLock{.remoteSwitch = "Profile"}.IsSwitchedOff()) return ShowNotice(underMaintenance);
            OpenScreen("Profile");
        });
        Follow(OnNewCharacterEquipped());
    }

    void Start() override {
        if (PlayerProfileInstance* profile = GetPlayerProfile()) Follow(profile->onNameUpdated);
        Refresh();
    }

    void Refresh() override {
        if (!GetPlayerData()) return;
        playerName->text = PlainText(GetPlayerProfile()->GetName());
        face->Show(*GetCurrentCharacter().GetModel());
    }

    PlayerUIAvatar* face = nullptr;
    Label* playerName = nullptr;
};

}  // namespace

void BuildProfileHead() {
    CreateCanvas("Head", canvas_order::mainScreen, [](Object& canvas) { canvas.Add<ProfileHead>(); });
}
