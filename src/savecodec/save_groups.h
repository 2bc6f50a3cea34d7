#pragma once

#include "savecodec/group_list.h"

// Visits everything that a save contains, group by group. A player must exist.
void VisitSaveGroups(GroupList& groups);
