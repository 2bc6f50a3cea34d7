#include "onboarding/story/prologue/prologue_screen.h"

#include <fmt/format.h>

#include <utility>

#include "battle/fight_scene.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "onboarding/lessons/funel_ui_controller.h"
#include "onboarding/story/prologue/prologue_stage.h"
#include "records/player/player.h"
#include "skills/player_skills_gameplay_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/main_screen_places.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"

namespace {

constexpr float barFromFoot = 40;        // from the skill bar to the bottom of the screen
constexpr float dialogueFromFoot = 568;  // from the dialogue's top to the bottom of the screen
constexpr float defeatRise = 160;
constexpr Color blood = Color::Hex(0xB3122E), bannerRed = Color::Hex(0xD82E48);

const Sound siren("ultimate_siren"), unlockSound("skill_ready");

Tween FadeTo(Box& box, float alpha, float seconds) { return tween::To(box, &Box::alpha, alpha, seconds); }

// The skill bar is laid out from the top of the screen. Here, it has to move down to the bottom.
float GetBarShift() { return GetScreenSize().y - barFromFoot - belowSkills; }

}  // namespace

void PrologueScreen::Wake() {
    LockSkills();

    alarm = &AddImage(*this, Fill(), "prologue/alarm", blood.WithAlpha(0));
    alarm->stretched = true;
    BuildHint();
    BuildBossAttackPanel();

    defeatBubble = &AddBox(*this, {}, "Defeat");
    defeatBubble->alpha = 0;
    AddLabel(*defeatBubble, Fill(), "DEFEAT", {190, theme::danger}, Align::Center);

    dialogue = &AddDialogueBox(*this);
    PlaceParts();
}

void PrologueScreen::Update() {
    if (screenSize != GetScreenSize()) PlaceParts();  // the phone was folded or unfolded
}

void PrologueScreen::PlaceParts() {
    screenSize = GetScreenSize();
    FillScreenWithFight();
    skillBar.Get<Box>()->scroll = {0, -GetBarShift()};
    skillTextObject->SetPlace({Middle(mainColumnWidth), Top(GetBarShift() + belowPurse - 260, 260)});
    bossAttackPanel->SetPlace({Stretch(-100, -100), Top(GetStageShift() - 60, 210)});
    defeatBubble->SetPlace({Middle(1000), Top(GetStageShift(), 220)});
    dialogue->StandAt(screenSize.y - dialogueFromFoot);
}

// --- Skills ---

void PrologueScreen::LockSkills() {
    for (std::size_t i = 0; i < GetPlayerData()->skillPlayerConfiguration.slots.size(); ++i) {
        Object& slot = *skillBar.FindChild(fmt::format("Slot {}", i + 1));
        Frame& shadow = AddFrame(slot, Fill(4), frames::flat, theme::curtain.WithAlpha(0.7f), 0.6f);
        AddImage(shadow, Center(64, 64), "icons/lock");
        playerSkillsLockedShadowList.push_back(shadow.GetObject().Get<Box>());
    }
}

void PrologueScreen::UnlockSkills() {
    PlayOneShotUI(unlockSound);
    float delay = 0;
    for (Box* shadow : std::exchange(playerSkillsLockedShadowList, {})) {
        tween::To(*shadow, &Box::zoom, 1.6f, 0.25f).SetDelay(delay);
        FadeTo(*shadow, 0, 0.25f).SetDelay(delay).OnComplete([shadow] { Destroy(shadow->GetObject()); });
        delay += 0.05f;
    }
}

void PrologueScreen::BuildHint() {
    skillTextObject = &AddBox(*this, {}, "Skill hint");
    Label& words = AddLabel(*skillTextObject, {Stretch(), Top(0, 110)}, "TAP YOUR SKILLS!",
                            {76, theme::number}, Align::Center);
    tween::Scale(words.GetObject(), 1.08f, 0.4f).SetEase(Ease::InOutSine).Yoyo();
    AddPointingHand(*skillTextObject, {Middle(130, -307), Bottom(0, 130)}, 180).SetActive(true);
    skillTextObject->shown = false;
}

void PrologueScreen::ShowSkillHint() {
    skillTextObject->shown = true;
    skillTextObject->alpha = 0;
    FadeTo(*skillTextObject, 1, 0.3f);
    for (const auto& skill : GetPlayerData()->GetPlayerEquipedSkills()) {
        skill->OnPressed.Add(*this, &PrologueScreen::HideSkillHint);
    }
    Singleton<PlayerSkillsGameplayManager>::get()->OnAutoModeChanged.Add(*this,
                                                                         [this](bool) { HideSkillHint(); });
}

void PrologueScreen::HideSkillHint() {
    tween::Kill(*skillTextObject);
    FadeTo(*skillTextObject, 0, 0.2f).OnComplete([this] { skillTextObject->shown = false; });
}

// --- The bosses ---

void PrologueScreen::BuildBossAttackPanel() {
    bossAttackPanel = &AddBox(*this, {}, "Boss attack");
    bossAttackPanel->GetObject().angle = -4;
    AddImage(*bossAttackPanel, Fill(), "", theme::number);
    AddImage(*bossAttackPanel, Fill(12), "", theme::ink);
    AddImage(*bossAttackPanel, Fill(20), "", bannerRed);
    AddLabel(*bossAttackPanel, Center(760, 160), "BOSS ATTACK", {108, theme::text}, Align::Center);
    for (const float x : {-450.0f, 450.0f})
        AddImage(*bossAttackPanel, {Middle(130, x), Middle(130)}, "icons/skull");
    bossAttackPanel->shown = false;
}

void PrologueScreen::ShowBossAttack() {
    PlayOneShotHigh(siren);
    bossAttackPanel->shown = true;
    Object& band = bossAttackPanel->GetObject();
    band.scale.y = 0;
    tween::Scale(band, 1, 0.3f).SetEase(Ease::OutBack);
    FadeTo(*bossAttackPanel, 0, 0.3f).SetDelay(1.8f).OnComplete([this] { bossAttackPanel->shown = false; });
    tween::To(*alarm, alarm->color, blood.WithAlpha(0.8f), 0.4f).Yoyo(6);
}

// --- The end ---

Routine PrologueScreen::DefeatMessageSequence() {
    Object& bubble = defeatBubble->GetObject();
    FadeTo(*defeatBubble, 1, 0.4f);
    PlayLockedMenuAudio();
    tween::MoveLocalY(bubble, bubble.position.y - defeatRise, 0.5f);
    tween::Kill(*alarm);
    tween::To(*alarm, alarm->color, blood.WithAlpha(0.7f), 0.5f);
    co_await Seconds(2);
    FadeTo(*defeatBubble, 0, 0.3f);
}

DefeatScreen CreateDefeatScreen() {
    Box& all = AddBox(CreateCanvas("Defeat screen", canvas_order::window), Fill());
    all.alpha = 0;
    AddPlain(all, Fill(), {0, 0, 0, 0});
    Image& red = AddImage(all, Fill(), "", blood.WithAlpha(0.8f));
    Label& logo = AddLabel(all, Center(1000, 240), "ROTVANE", {190, theme::danger}, Align::Center);
    AddLabel(logo, {Stretch(), Top(250, 70)}, "How did it come to this?", {50, theme::softText},
             Align::Center);
    return {all, *red.GetObject().Get<Box>(), logo};
}
