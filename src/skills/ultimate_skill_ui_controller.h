#pragma once

#include <vector>

#include "engine/interface/build.h"
#include "widgets/live_view.h"

class ParticleImage;
class UltimateSkillManager;

// The ultimate's round button with a dot for each level, and the bar that fills towards it from both ends.
class UltimateSkillUIController : public LiveView {
public:
    explicit UltimateSkillUIController(UltimateSkillManager& manager);

private:
    enum class Side { Left, Right };
    // One half of the bar.
    struct Half {
        Slider* fill = nullptr;
        ParticleImage* sparks = nullptr;  // at the head of the fill
    };

    void Build() override;
    Half BuildHalf(const Place& place, Side from);
    void BuildButton();

    void Refresh() override;
    void ShowCharge(float charge, Color color);
    void ShowLevel(int level, Color color);
    void ShowLevelUpParticles();
    void Press();

    Ref<UltimateSkillManager> manager;
    Half halves[2];
    float shownCharge = 0;
    Object* button = nullptr;
    Image *ring = nullptr, *disc = nullptr, *icon = nullptr, *glow = nullptr;
    std::vector<Frame*> skillLevelDots;
    ParticleImage *levelUpParticles = nullptr, *fullChargeParticles = nullptr;
};
