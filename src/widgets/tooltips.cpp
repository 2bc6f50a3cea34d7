#include "widgets/tooltips.h"

#include "engine/content/content.h"
#include "engine/interface/screens.h"
#include "platform/log.h"
#include "widgets/canvas_order.h"
#include "widgets/pieces.h"

namespace {

const AssetClasses<TooltipSO> tooltipClasses;

}  // namespace

void TooltipSO::Fields(FieldList& fields) {
    fields("sprite", sprite);
    fields("title", title);
    fields("description", description);
}

void TooltipOrigin::Start() {
    tooltipOriginImage = GetObject().Get<Image>();
    if (!spriteImage) spriteImage = tooltipOriginImage;
    EnableTooltipOrigin();
}

void TooltipOrigin::Tapped() {
    if (auto* manager = Singleton<TooltipManager>::get()) manager->SetupTooltipPanel(*this);
}

void TooltipManager::SetupTooltipPanel(TooltipOrigin& origin) {
    const Vec3 position = origin.GetObject().GetWorldPosition();
    for (const TooltipSO* tooltip : tooltipConfigurationList) {
        if (tooltip->sprite != origin.spriteImage->picture) continue;
        tooltipPanel->SetupAndShowPanel(*tooltip, position.x, position.y);
        tooltipBackgroundPanel->SetActive(true);
        return;
    }
    LogInfo("Tooltip not available");
}

void TooltipManager::HideTooltip() {
    tooltipPanel->HidePanel();
    tooltipBackgroundPanel->SetActive(false);
}

void TooltipBackgroundPanel::Tapped() {
    if (auto* manager = Singleton<TooltipManager>::get()) manager->HideTooltip();
}

void TooltipPanel::SetupAndShowPanel(const TooltipSO& tooltip, float x, float y) {
    resourceImageLeft->picture = resourceImageRight->picture = tooltip.sprite;
    titleText->text = tooltip.title;
    descText->text = tooltip.description;
    DetermineTooltipPanelPosition(x, y);
    ShowPanel();
}

int TooltipPanel::DeterminePositionSegment(int x) const {
    const int third = static_cast<int>(GetScreenSize().x) / 3;
    return x < third ? 0 : x < 2 * third ? 1 : 2;
}

void TooltipPanel::DetermineTooltipPanelPosition(float x, float y) {
    const float half = static_cast<float>(static_cast<int>(GetScreenSize().x) / 2);
    const float fromEdge = half - basePanelObject->size.x * 0.5f - half * 0.05f;
    const float offsets[] = {-fromEdge, 0, fromEdge};

    // The tooltip goes above the icon, or below it if there is no room.
    const float distance = originArrowGameObject->size.y / 1.5f, height = basePanelObject->size.y;
    const float side = y - distance - height < 0 ? 1.0f : -1.0f;
    Object& arrow = originArrowGameObject->GetObject();
    arrow.SetWorldPosition({x, y + side * distance, 0});
    basePanelObject->GetObject().position = {offsets[DeterminePositionSegment(static_cast<int>(x))],
                                             arrow.position.y + side * height * 0.5f, 0};
}

Object& CreateTooltips() {
    return CreateCanvas("Tooltips", canvas_order::tooltips, [](Object& object) {
        TooltipManager& manager = object.Add<TooltipManager>();
        manager.tooltipConfigurationList = AllAssets<TooltipSO>();
        manager.tooltipBackgroundPanel = &AddBox(object, Fill(), "Tooltip background").GetObject();
        manager.tooltipBackgroundPanel->Add<TooltipBackgroundPanel>();
        manager.tooltipBackgroundPanel->SetActive(false);

        Object& view = AddBox(object, Fill(), "Tooltip").GetObject();
        TooltipPanel& panel = view.Add<TooltipPanel>();
        manager.tooltipPanel = &panel;
        panel.tooltipPanel =
            &view.Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);

        Box& arrow = AddBox(view, Center(84, 84), "Arrow");
        AddPlain(arrow, Center(48, 48), theme::ink).GetObject().angle = 45;
        AddPlain(arrow, Center(36, 36), theme::panel).GetObject().angle = 45;
        panel.originArrowGameObject = &arrow;

        Frame& body = AddFrame(view, Center(620, 230), frames::panel, theme::panel);
        panel.basePanelObject = body.GetObject().Get<Box>();
        panel.resourceImageLeft = &AddImage(body, At(26, 20, 64, 64), "");
        panel.resourceImageRight = &AddImage(body, {Right(26, 64), Top(20, 64)}, "");
        panel.titleText = &AddLabel(body, {Stretch(100, 100), Top(20, 64)}, "", theme::amount, Align::Center);
        panel.descText = &AddParagraph(body, {Stretch(28, 28), Stretch(92, 22)}, "", theme::small);
    });
}
