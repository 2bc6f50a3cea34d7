#pragma once

#include "engine/interface/build.h"
#include "records/specialops/special_ops.h"
#include "specialops/run/horde_manager.h"

class Joystick;

// What lies over the field in both modes: the stick, life and stars, the door, banners, pointers to what is
// out of sight, the cards, and the windows of the run's end. Each mode fills the panel at the top.
class HordeHud : public Component {
public:
    // The words in which the modes differ.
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
    virtual float GetHeightBelowPanel() const { return 0; }  // of what hangs there: no pointer lies on it
    // A bar with a mark for each star, and the stars.
    void AddLife(Parent parent, const Place& bar, const Place& starRow);

    HordeManager& run;
    Box* front = nullptr;  // over the cards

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
    double leavesUntil = 0;   // a touch of the door does it till then
    bool hasStrayed = false;  // the finger on the door has left it meanwhile
    Slider* lifeBar = nullptr;
    Label* lifeText = nullptr;
    std::vector<std::pair<Box*, int>> starMarks;  // each with its life
    std::vector<Image*> starsList;
    int shownStars = starsOfLevel;
};
