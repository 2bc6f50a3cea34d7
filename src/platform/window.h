#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// What the player or the system did to the window.
struct WindowEvent {
    enum class Kind {
        FingerDown,
        FingerMoved,
        FingerUp,
        FingerLost,  // nobody will tell where it lifts; without a place
        Wheel,
        KeyDown,
        KeyUp,
        Typed,
        FocusLost,
        FocusGained,
        Paused,  // to the background, or minimised
        Resumed,
        Closed,
    };
    Kind kind;
    int finger = 0;      // the mouse with its button held is finger 0
    float x = 0, y = 0;  // 0 to 1 across the picture, from its top left corner
    std::string text;    // typed letters, or a key's name: "S", "Space", "Back" for a phone's back key
    float notches = 0;   // of the wheel; above 0: towards the player
};

struct WindowVertex {
    float x, y;               // pixels
    std::uint8_t r, g, b, a;  // multiplied by alpha
    float u, v;
};
struct PixelRect {
    int x, y, width, height;
};

// The game's window: what it hears, and the surface it shows. Pixels hold red, green, blue and alpha, a byte
// each, with the colour multiplied by alpha.
class Window {
public:
    enum class Drawing { Fastest, WithCard, WithProcessor };  // `WithCard`: also one that a driver only plays
    // A window of this shape that fits the screen. Its picture is as upright as that of a phone or a tablet.
    // However the window is pulled, the picture keeps its shape, between black bars; on a phone it fills the
    // screen. None where there is no display; the log says why. When the display goes later, the program ends
    // right behind the farewell.
    static std::unique_ptr<Window> Open(
        const std::string& title, int width, int height, Drawing drawing, void (*farewell)() = [] {});
    virtual ~Window() = default;

    virtual std::vector<WindowEvent> TakeEvents() = 0;
    virtual int GetWidth() const = 0;  // of the picture, in pixels
    virtual int GetHeight() const = 0;
    virtual int GetRefreshRate() const = 0;  // of the display that shows the window; 60 if it is unknown
    virtual float GetShape() const = 0;      // width by height, as long as the picture keeps it
    virtual void SetIcon(const std::uint32_t* pixels, int width, int height) = 0;
    virtual void ShowKeyboard(bool shown) = 0;  // the one on a phone's screen
    virtual void KeepScreenOn(bool kept) = 0;   // also while nobody touches it
    virtual void MoveToBack() = 0;              // behind the other apps

    // With a graphics card: textures and triangles, then `Present`, which waits for the display.
    virtual bool HasGraphicsCard() const = 0;
    // Sends rows from `first` up to but without `last`. An unknown texture is made, one without width freed.
    virtual void SendTexture(std::uint32_t texture, int width, int height, const std::uint32_t* pixels,
                             int first, int last) = 0;
    virtual void DrawTriangles(std::uint32_t texture, const std::vector<WindowVertex>& vertices,
                               const std::vector<int>& indices, PixelRect clip) = 0;
    virtual void Present() = 0;
    // Without one: a whole picture at once, which does not wait.
    virtual void ShowPixels(const std::uint32_t* pixels, int width, int height) = 0;
};

// Tells why the game does not start, in a small window of the system's.
void ShowFault(const std::string& text);
