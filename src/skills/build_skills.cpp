#include "skills/build_skills.h"

#include "engine/interface/screens.h"
#include "skills/player_skills_gameplay_gui.h"
#include "skills/player_skills_gameplay_manager.h"
#include "skills/skills_implementations_manager.h"
#include "skills/ultimate_skill_manager.h"
#include "skills/ultimate_skill_ui_controller.h"
#include "skills/unique_skills_implementation_manager.h"
#include "widgets/canvas_order.h"

Object& BuildSkillBar() {
    Object& skills = Create("Skill managers", nullptr, [](Object& object) {
        object.Add<PlayerSkillsGameplayManager>();
        object.Add<SkillsImplementationsManager>();
        object.Add<UniqueSkillsImplementationManager>();
        object.Add<UltimateSkillManager>();
    });
    return CreateCanvas("Skill bar", canvas_order::mainScreen, [&](Object& canvas) {
        AddSkillSockets(canvas);
        Object& bar = AddBox(canvas, Fill(), "Buttons").GetObject();
        bar.Add<HideSkillsAction>();
        AddBox(bar, Fill(), "Charge")
            .GetObject()
            .Add<UltimateSkillUIController>(*skills.Get<UltimateSkillManager>());
        AddSkillSlots(bar, *skills.Get<PlayerSkillsGameplayManager>());
        AddAutoSwitch(bar, *skills.Get<PlayerSkillsGameplayManager>());
    });
}
