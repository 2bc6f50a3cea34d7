#include "records/onboarding/lessons.h"

#include "records/shared.h"

const AssetClasses<FunelUnitSO> lessonClasses;

LessonState& GetLessonState() { return Shared<LessonState>(); }
