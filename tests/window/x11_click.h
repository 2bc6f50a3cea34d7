#pragma once

struct SDL_Window;

// Sends the events of a click that also brings the window to the front, in the order of a real display.
void ClickFromAnotherWindow(SDL_Window& window, int x, int y);
