#pragma once

class AudioClip;

// The sounds that play before a mode has its AudioManager: the chimes of the logos, the clicks of buttons and
// the music of the loading screen. They also follow the player's switches.
void BuildLoadingSounds();

void PlayLoadingSound(AudioClip* clip);
void PlayLoadingMusic();
void FadeLoadingMusic();  // while the screen fades
