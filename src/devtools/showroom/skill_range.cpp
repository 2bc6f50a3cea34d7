// The skill range: plays any skill at the press of a button, against zombies that stand still.

#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "devtools/showroom/shooting_range.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "skills/player_skills_gameplay_manager.h"
#include "skills/skills_implementations_manager.h"
#include "widgets/card_view.h"

namespace {

constexpr int columns = 6;
constexpr float cardSize = 156, cardStep = 172;

class SkillRangePage : public Component {
public:
    void Wake() override {
        range = Create("Range", nullptr, [](Object& range) {
            BuildRange(range);
            Create("Skills", &range, [](Object& skills) {
                skills.Add<PlayerSkillsGameplayManager>();
                skills.Add<SkillsImplementationsManager>();
            });
        });
        Image& panel = AddPlain(*this, {Stretch(), Stretch(fightHeight, 0)}, theme::back);
        Box& cards = AddBox(panel, {Middle(columns * cardStep), Stretch(30, 160)});
        int count = 0;
        for (SkillSO* model : AllAssets<SkillSO>()) AddSkill(cards, *model, count++);
        for (UniqueSkillSO* model : AllAssets<UniqueSkillSO>()) {
            if (model->behaviour) AddOwnSkill(cards, *model, count++);
        }

        Arrange& row = AddRow(panel, {Stretch(20, 20), Bottom(40, 110)});
        AddActionButton(row, "Reset", At(0, 0, 320, 100), theme::danger, "Reset").OnClick.Add(*this, [this] {
            OnSkillsReset().Raise(Cooldowns::Reset);
            if (ownSkill) ownSkill->ResetSkill();
        });
        AddActionButton(row, "Game speed", At(0, 0, 320, 100), theme::special, "Game speed")
            .OnClick.Add(*this, SwitchGameSpeed);
    }
    // Keeps the soldier from shooting, so that only the skills are seen.
    void Start() override { PlayerBattleManager::GetSoldier()->WeaponBehaviourExecutor->isEnabled = false; }
    void Destroyed() override {
        if (range) Destroy(*range);
    }

private:
    static Button& AddChoice(Box& cards, const std::string& name, const std::string& picture, int index) {
        const Vec2 corner =
            Vec2{static_cast<float>(index % columns), static_cast<float>(index / columns)} * cardStep;
        CardView& card = AddCard(cards, name, corner, cardSize);
        card.Show(CardView::Face{.picture = picture});
        return *card.button;
    }

    void AddSkill(Box& cards, SkillSO& model, int index) {
        AddChoice(cards, model.nameSkill, model.modularSkillSprite, index).OnClick.Add(*this, [&model] {
            Singleton<PlayerSkillsGameplayManager>::get()->Fire(model.GetNewInstance());
        });
    }

    void AddOwnSkill(Box& cards, UniqueSkillSO& model, int index) {
        AddChoice(cards, model.nameSkill, model.skillSprite, index).OnClick.Add(*this, [this, &model] {
            if (ownSkill) Destroy(ownSkill->GetObject());
            ownSkill = Create(model.ID, range.Get(), model.behaviour).Get<IUniqueSkillImplementation>();
            ownSkill->uniqueSkillModel = &model;
            ownSkill->ExecuteSkill();
        });
    }

    Ref<Object> range;
    Ref<IUniqueSkillImplementation> ownSkill;
};

const RegisteredScreen page("Showroom skills", [](Object& screen) { screen.Add<SkillRangePage>(); });

const RegisteredScene scene("SkillRange", [] { CreateScreen("Showroom skills"); });

}  // namespace
