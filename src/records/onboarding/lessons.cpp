#include "records/onboarding/lessons.h"

const AssetClasses<FunelUnitSO> lessonClasses;
