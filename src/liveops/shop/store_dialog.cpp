// Stands in for the dialog in which an app store takes the money.

#include "engine/interface/screens.h"
#include "liveops/shop/offers.h"
#include "platform/services/store.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

class StoreDialog : public Component {
public:
    void Wake() override {
        const DialogParts dialog = AddDialog(*this, "Test store", {880, 720}, theme::quiet);
        Frame& bill = AddFrame(dialog.panel, {Stretch(44, 44), Top(90, 220)}, frames::panel, theme::well);
        AddImage(bill, {Left(28, 164), Middle(164)}, "offers/bag");
        product = &AddLabel(bill, {Stretch(220, 30), Middle(56, -38)}, "", {44, theme::text});
        price = &AddLabel(bill, {Stretch(220, 30), Middle(64, 34)}, "", {54, theme::number});
        AddParagraph(dialog.panel, {Stretch(60, 60), Top(340, 170)},
                     "<color=#9DF06A>No money moves.</color> This dialog stands in for an app store: you get "
                     "the goods, and pay nothing.",
                     {34, theme::text});
        Button& cancel =
            AddActionButton(dialog.panel, "Cancel", {Left(44, 380), Bottom(48, 124)}, theme::quiet, "Cancel");
        Button& pay =
            AddActionButton(dialog.panel, "Pay", {Right(44, 380), Bottom(48, 124)}, theme::buy, "Buy");
        cover = &dialog.cover;
        view = &dialog.view;
        cover->InstantHide();

        cancel.OnClick.Add(*this, CancelProductOnScreen);
        pay.OnClick.Add(*this, PayForProductOnScreen);
    }

    void Update() override {
        const InAppPurchaseInstance* asked =
            GetProductOnScreen().empty() ? nullptr : FindProductOffer(GetProductOnScreen());
        if (!asked) return cover->Hide();
        product->text = asked->GetModel()->namePurchase;
        price->text = GetLocalizedPrice(*asked->GetModel());
        if (cover->IsVisible()) return;
        view->InstantHide();  // so that `Show` makes it pop up again
        view->Show();
        cover->Show();
    }

private:
    ViewContainer *cover = nullptr, *view = nullptr;
    Label *product = nullptr, *price = nullptr;
};

const RegisteredScreen store("Store", [](Object& screen) { screen.Add<StoreDialog>(); }, canvas_order::store);

}  // namespace
