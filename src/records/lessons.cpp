#include "records/lessons.h"

namespace {
const AssetClasses<FunelUnitSO> lessonClasses;
}
