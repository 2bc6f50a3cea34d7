// An app that is too old for the server cannot go on: the player is sent to the store.

#include "engine/interface/screens.h"
#include "framework/single_asset.h"
#include "platform/application.h"
#include "startup/services/build_settings.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

void StoreButtonPressed() {
    if (const auto* stores = GetSingleAsset<StoreURLsSO>()) OpenUrl(stores->AndroidStore());
    TheApplication().movesToBack = true;
}

class WrongVersionScreen : public Component {
public:
    void Wake() override {
        Frame& panel = AddDialog(*this, "New version", {950, 760}).panel;
        AddImage(panel, {Middle(220), Top(96, 220)}, "icons/gift");
        AddParagraph(panel, {Stretch(60, 60), Top(346, 170)},
                     "There is a newer version of the game. Update to keep fighting: your progress is safe.");
        Button& store = AddButton(panel, "Update", {Stretch(56, 56), Bottom(48, 146)}, theme::buy);
        AddCaption(store, "Update", Fill(14), theme::title);
        store.OnClick.Add(*this, StoreButtonPressed);
    }
};

const RegisteredScreen wrongVersion(
    "Wrong version", [](Object& screen) { screen.Add<WrongVersionScreen>(); }, canvas_order::wrongVersion);

}  // namespace
