#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "devtools/builders/wardrobe.h"
#include "engine/interface/view_container.h"

class InterfaceFigure;

// The common part of the builders of soldiers and zombies: a stage above, controls below, a gallery of the
// skins that can be edited, and buttons for a random look, a picture, loading and saving.
class SkinBuilder : public Component {
public:
    int resolutionWidth = 1920, resolutionHeight = 1080;  // of snapshots

    void Start() override;
    void Update() override;
    void Destroyed() override;

protected:
    struct Plan {
        const char* title;
        const char* scene;
        std::span<const Section> sections;
        int columns;
        float aboveWardrobe, belowWardrobe;  // room for the builder's own controls
    };
    struct Parts {
        Box &stage, &above, &below;
    };
    Parts BuildScreen(const Plan& plan);
    // While the controls are hidden, the stage takes up their space.
    void ShowControls(bool isShown);
    // Makes the figure bounce a little after a change.
    void Bounce();

    Asset* target = nullptr;  // the skin that is loaded and saved; may be null
    bool isEdited = false;    // changed since it was loaded or saved; otherwise, saving does nothing
    Wardrobe* wardrobe = nullptr;
    InterfaceFigure* preview = nullptr;

private:
    virtual std::vector<Asset*> ListTargets() const = 0;
    virtual void AddPortrait(Object& box, Asset& skin) const = 0;
    virtual void ChooseBodyOfTarget() = 0;
    virtual int ReadTarget() = 0;  // returns how many of the skin's pieces this body lacks
    virtual void WriteTarget() = 0;

    void BuildFoot(Parent controls);
    void BuildGallery();
    void OpenGallery();
    void Open(Asset* skin);
    bool HasTarget();
    void LoadModularSkin();
    void SaveModularSkin();
    void CaptureSnapshot();
    void Tell(const std::string& text, Color color);

    ViewContainer *view = nullptr, *controls = nullptr, *gallery = nullptr;
    Box* stage = nullptr;
    Object* galleryCards = nullptr;
    Label* targetName = nullptr;
    Group* message = nullptr;
    float controlsHeight = 0;
    bool hasStoppedGame = false;
};
