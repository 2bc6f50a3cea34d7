#include <SDL2/SDL.h>

// The least that a program with a window can do: open it, show one picture, check for events once, and end.
int main(int, char**) {
    // Otherwise, starting a driver would take most of the time.
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("Bare", 0, 0, 1080, 1920, 0);
    SDL_FillRect(SDL_GetWindowSurface(window), nullptr, 0xFF4A548C);
    SDL_UpdateWindowSurface(window);
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
    }
    SDL_DestroyWindow(window);
    SDL_Quit();
}
