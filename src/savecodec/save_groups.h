#pragma once

#include "savecodec/group_list.h"

// Visits all that a save keeps of the player, group by group. There must be a player already.
void VisitSaveGroups(GroupList& groups);
