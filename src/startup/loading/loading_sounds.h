#pragma once

class AudioClip;

// What is heard before a mode brings its AudioManager: the makers' chimes, the buttons of the consent dialogs
// and the music of the loading screen. The player's switches hold here too.
void BuildLoadingSounds();

void PlayLoadingSound(AudioClip* clip);
void PlayLoadingMusic();
