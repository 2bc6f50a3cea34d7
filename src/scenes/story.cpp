// What a new player sees before the main mode.

#include "engine/objects/scenes.h"
#include "onboarding/story/comic/comic_manager.h"
#include "onboarding/story/prologue/prologue.h"

namespace {

const RegisteredScene prologue("Prologue", BuildPrologue);
const RegisteredScene comic("Comic", BuildIntroComic);

}  // namespace
