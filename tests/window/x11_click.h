#pragma once

struct SDL_Window;

// A click of the display's mouse that also brings the window to the front, as the display tells it.
void ClickFromAnotherWindow(SDL_Window& window, int x, int y);
