#include "records/onboarding/lessons.h"

#include <algorithm>

#include "framework/remote_config_manager.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/shared.h"

const AssetClasses<FunelUnitSO> lessonClasses;

void FunelUnitSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("funelIndex", funelIndex);
    fields("funelName", funelName);
    fields.Optional("unlockRequisites", unlockRequisites);
    fields.Optional("previousLesson", previousLesson);
    fields("remoteSwitches", remoteSwitches);
    for (const std::string& name : remoteSwitches) CheckRemoteSwitch(fields, "remoteSwitches", name);
    fields("isContinuation", isContinuation);
    fields("isOpening", isOpening);
    fields("isAboutDefeat", isAboutDefeat);
}

FunelUnitInstance* FindLessonRecord(const FunelUnitSO* lesson) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return nullptr;
    const auto& records = player->funelInstancesList;
    const auto record = std::ranges::find(records, lesson, [](const auto& one) { return one->GetModel(); });
    return record == records.end() ? nullptr : record->get();
}

bool HasPassed(const FunelUnitSO* lesson) {
    const FunelUnitInstance* record = FindLessonRecord(lesson);
    return record && record->funelPassed;
}

LessonState& GetLessonState() { return Shared<LessonState>(); }
