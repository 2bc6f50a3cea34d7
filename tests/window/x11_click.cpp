// This code has a file of its own, because the display's header also declares a Window and a Font.
#include "x11_click.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <initializer_list>

void ClickFromAnotherWindow(SDL_Window& window, int x, int y) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    SDL_GetWindowWMInfo(&window, &system);
    Display* const display = system.info.x11.display;
    const auto send = reinterpret_cast<decltype(&XSendEvent)>(
        SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSendEvent"));

    const auto tell = [&](XEvent event) {
        event.xany.window = system.info.x11.window;
        send(display, event.xany.window, False, NoEventMask, &event);
    };
    tell({.xfocus = {.type = FocusIn}});
    for (const int type : {ButtonPress, ButtonRelease})
        tell({.xbutton = {.type = type, .x = x, .y = y, .button = Button1}});
}
