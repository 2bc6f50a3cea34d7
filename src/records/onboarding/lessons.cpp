#include "records/onboarding/lessons.h"

#include "records/shared.h"

const AssetClasses<FunelUnitSO> lessonClasses;

LessonState& GetLessonState() { return Shared<LessonState>(); }

void FunelUnitSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("isAboutDefeat", isAboutDefeat);
}
