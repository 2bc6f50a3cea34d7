// The loadout of skills. It adds what the shared page of cards does not know about skills.

#include "cards/card_loadout.h"
#include "cards/inventory_gui.h"
#include "engine/objects/create_manager.h"
#include "skills/build_skills.h"
#include "skills/player_skills_gameplay_manager.h"
#include "stats/skill_damage.h"
#include "widgets/page_tabs.h"

namespace {

class PlayerSkillInventoryManager : public CardLoadout {
public:
    PlayerSkillInventoryManager() : CardLoadout(CardKind::Skill) {}

    Details Describe(const ICard& card) const override {
        const auto& skill = static_cast<const SkillInstance&>(card);
        return {skill.SkillDescription(), "DPS: " + CalculateDPS(skill).ToString(),
                skill.SkillCooldownText()};
    }

private:
    void Apply() override {
        if (auto* bar = Singleton<PlayerSkillsGameplayManager>::get()) bar->UpdateSomeSkill();
    }
};

class PlayerSkillInventoryGUI : public Component {
    void Wake() override { AddLoadoutPage(*this, CardKind::Skill); }
};
const RegisteredPrefab page("skills_page", FurnishWith<PlayerSkillInventoryGUI>);

}  // namespace

void BuildSkillInventory() { CreateManager<PlayerSkillInventoryManager>("Skill inventory"); }
