#pragma once

#include "engine/content/asset.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/interface/touch.h"
#include "engine/interface/view_container.h"

// The explanation of an icon. It applies to every `TooltipOrigin` with this picture, on all screens.
class TooltipSO : public Asset {
public:
    std::string sprite, title, description;

    const std::string& Sprite() const { return sprite; }
    const std::string& Title() const { return title; }
    const std::string& Description() const { return description; }
    void Fields(FieldList& fields) override;
};

// Makes the image on its own object open a tooltip when it is tapped.
class TooltipOrigin : public Touchable {
public:
    Image* spriteImage = nullptr;  // the image whose picture is explained
    Image* tooltipOriginImage = nullptr;

    void Start() override;
    void EnableTooltipOrigin() { tooltipOriginImage->receivesTouches = true; }
    void DisableTooltipOrigin() { tooltipOriginImage->receivesTouches = false; }

    bool ReceivesTouches() const override {
        return tooltipOriginImage && tooltipOriginImage->receivesTouches;
    }
    void Tapped() override;
};

class TooltipPanel : public Component {
public:
    ViewContainer* tooltipPanel = nullptr;
    Box* basePanelObject = nullptr;
    Box* originArrowGameObject = nullptr;
    Image* resourceImageLeft = nullptr;
    Image* resourceImageRight = nullptr;
    Label* titleText = nullptr;
    Label* descText = nullptr;

    void SetupAndShowPanel(const TooltipSO& tooltip, float x, float y);
    void ShowPanel() { tooltipPanel->Show(); }
    void HidePanel() { tooltipPanel->Hide(); }

    // The arrow points at (x, y). The body is above it, or below if there is no room.
    void DetermineTooltipPanelPosition(float x, float y);
    int DeterminePositionSegment(int x) const;  // which third of the screen: 0, 1 or 2
};

class TooltipManager : public Component {
public:
    TooltipPanel* tooltipPanel = nullptr;
    std::vector<TooltipSO*> tooltipConfigurationList;
    Object* tooltipBackgroundPanel = nullptr;  // takes the tap that closes the panel

    void SetupTooltipPanel(TooltipOrigin& origin);
    void HideTooltip();
};

class TooltipBackgroundPanel : public Touchable {
public:
    void Tapped() override;
};

Object& CreateTooltips();
