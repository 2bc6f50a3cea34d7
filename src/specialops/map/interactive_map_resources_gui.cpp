#include "specialops/map/interactive_map_resources_gui.h"

#include <fmt/format.h>

#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"
#include "specialops/special_ops_pieces.h"
#include "widgets/sign_buttons.h"
#include "widgets/simple_panel.h"

namespace {

constexpr Color energyColor = Color::Hex(0x3ECFA8);

class RechargeSpecialOpsEnergyAction : public Component {
public:
    void Wake() override {
        Frame& pill = AddFrame(*this, Fill(), frames::pill, theme::deepWell, 0.72f);
        energySlider = &AddSlider(pill, {Stretch(40, 146), Stretch(6, 6)}, energyColor);
        energyAmount =
            &AddLabel(*energySlider, {Stretch(16, 0), Stretch()}, "", {34, theme::text}, Align::Center);
        energyRechargeText =
            &AddLabel(pill, {Right(12, 130), Stretch()}, "", {27, theme::softText}, Align::Center);
        AddImage(pill, {Left(-14, 80), Middle(80)}, kinds::energy->resourceIcon);
    }

    void Update() override {
        const auto* energy = Singleton<RechargeSpecialOpsEnergyManager>::get();
        if (!energy) return;
        energyAmount->text = fmt::format("{}/{}", energy->GetAmount(), energy->GetLimit());
        energySlider->value =
            static_cast<float>(energy->GetAmount()) / static_cast<float>(energy->GetLimit());
        energyRechargeText->text = energy->IsRecharging() ? energy->FormatRemainingTime() : "Full";
    }

private:
    Slider* energySlider = nullptr;
    Label *energyAmount = nullptr, *energyRechargeText = nullptr;
};

class InteractiveMapResourcesGUI : public Component {
public:
    void Wake() override {
        AddEnergyDisplay(*this, {Left(34, 356), Middle(62)});
        partsAmount = &AddCount(*this, {Left(428, 230), Middle(62)}, kinds::parts->resourceIcon, "Parts");
        populationAmount =
            &AddCount(*this, {Stretch(696, 126), Middle(62)}, kinds::population->resourceIcon, "People");
        Button& info = AddInfoButton(*this, "Population info", {Right(28, 76), Middle(76)});
        info.OnClick.Add(*this, [] { OpenScreen("Population"); });
    }

    void Update() override {
        ShowCount(*partsAmount, GetOwned(kinds::parts).ToString());
        ShowCount(*populationAmount, GetOwned(kinds::population).ToString());
    }

private:
    Label *partsAmount = nullptr, *populationAmount = nullptr;
};

}  // namespace

void AddEnergyDisplay(Parent parent, const Place& place) {
    AddBox(parent, place, "Energy").GetObject().Add<RechargeSpecialOpsEnergyAction>();
}

void AddMapResources(Parent parent, const Place& place) {
    AddBox(parent, place, "Resources").GetObject().Add<InteractiveMapResourcesGUI>();
}
