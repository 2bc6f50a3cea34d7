#pragma once

#include "engine/interface/build.h"

class ViewContainer;

// Adds the heroes in front of a town full of zombies, the word "Loading" and a tip. Players see this picture
// at every start and at every change of mode. Returns the label with "Loading".
Label& AddLoadingArt(Parent parent);

// Builds a view that covers the game with this picture while its scenes change.
ViewContainer& BuildLoadingView(Object& parent);
