#include "records/lessons.h"

const AssetClasses<FunelUnitSO> lessonClasses;
