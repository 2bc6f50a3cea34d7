#pragma once

#include "engine/interface/build.h"
#include "records/specialops/special_ops.h"
#include "specialops/run/horde_manager.h"
#include "widgets/unlock_information_display.h"

class Joystick;

// The display over the field in both modes: the joystick, life and stars, the exit, banners, pointers to
// things that are out of sight, the cards, and the windows at the end of the run. Each mode fills the panel
// at the top.
class HordeHud : public Component {
public:
    // What differs between the modes.
    struct Words {
        const char* fallen;          // "The base has fallen"
        const char* recoveryPeriod;  // "Wave"
        bool hasPrices;
    };
    HordeHud(HordeManager& run, Words words) : run(run), words(words) {}

    void Wake() final;
    void Update() override;

protected:
    virtual void BuildPanel(Frame& panel) = 0;
    // The height of what hangs below the panel. No pointer is drawn over it.
    virtual float GetHeightBelowPanel() const { return 0; }
    // Adds a life bar with marks for the second and third star, and the stars.
    void AddLife(Parent parent, const Place& bar, const Place& starRow);

    HordeManager& run;
    Box* front = nullptr;  // in front of the cards

private:
    void BuildStick();
    void BuildDoor();
    void TouchDoor();
    void Steer(Vec2 tilt);
    void ShowLife();
    void Flash();
    void Announce(const HordeManager::Announcement& announcement);
    void ShowState();

    Words words;
    Joystick* joystick = nullptr;
    Ref<Object> steeringHint, banner;
    Box* damageEffect = nullptr;
    Button* runAwayButton = nullptr;
    SecondTap leaving;
    bool hasStrayed = false;  // the finger on the exit has left the button
    Slider* lifeBar = nullptr;
    Label* lifeText = nullptr;
    std::vector<std::pair<Box*, int>> starMarks;  // marks on the life bar, each with its amount of life
    std::vector<Image*> starsList;
    int shownStars = starsOfLevel;
};
