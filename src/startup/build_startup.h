#pragma once

class Object;

// What start-up adds to the managers that outlast all scenes.
void BuildPersistency(Object& root);  // the codec, loading and saving, saves of older versions
void BuildGameModes(Object& root);    // with the view that covers a change of mode
