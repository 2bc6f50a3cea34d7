#include <SDL2/SDL.h>

// The least that a program with a window can do: open it, show one picture, listen once, end.
int main(int, char**) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // or a driver's start would be most of it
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
