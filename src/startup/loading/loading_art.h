#pragma once

#include "engine/interface/build.h"

class ViewContainer;

// The heroes before a town full of zombies, "Loading..." and a tip. Players see it at every start and
// whenever the game changes its place. Answers the word "Loading".
Label& AddLoadingArt(Parent parent);

// Covers the game with that picture while its scenes are changed.
ViewContainer& BuildLoadingView(Object& parent);
