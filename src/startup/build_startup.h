#pragma once

class Object;

// These add managers to `root`, which outlives all scenes.
void BuildPersistency(Object& root);  // the codec, loading and saving, and the check for outdated saves
void BuildGameModes(Object& root);    // with the picture that covers each change of mode
