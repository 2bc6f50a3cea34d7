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
        FingerLost,  // ends the touch without a release; `x` and `y` are not set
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
    float notches = 0;   // of the mouse wheel; above 0: towards the player
};

struct WindowVertex {
    float x, y;               // pixels
    std::uint8_t r, g, b, a;  // multiplied by alpha
    float u, v;
};
struct PixelRect {
    int x, y, width, height;
};

// The game's window: it receives input and shows the picture. Pixels hold red, green, blue and alpha, one
// byte each, with the colour multiplied by alpha.
class Window {
public:
    enum class Drawing { Fastest, WithCard, WithProcessor };  // `WithCard`: even one that a driver imitates
    // Opens a window of this shape that fits the screen. Its picture is upright, like that of a phone or a
    // tablet. When the window is resized, the picture keeps its shape, between black bars; on a phone, it
    // fills the screen. Returns null if there is no display; the log says why. If an X server is lost later,
    // the program calls `farewell` and ends.
    static std::unique_ptr<Window> Open(
        const std::string& title, int width, int height, Drawing drawing, void (*farewell)() = [] {});
    virtual ~Window() = default;

    virtual std::vector<WindowEvent> TakeEvents() = 0;
    virtual int GetWidth() const = 0;  // of the picture, in pixels
    virtual int GetHeight() const = 0;
    virtual int GetRefreshRate() const = 0;  // of the display that shows the window; 60 if it is unknown
    virtual float GetShape() const = 0;      // width by height; on a computer, the picture keeps this shape
    virtual void SetIcon(const std::uint32_t* pixels, int width, int height) = 0;
    virtual void ShowKeyboard(bool shown) = 0;  // lets the player type; a phone shows its keyboard
    virtual void KeepScreenOn(bool kept) = 0;   // even while nobody touches it
    virtual void MoveToBack() = 0;              // behind the other apps

    // With a graphics card: send textures and triangles, then call `Present`, which usually waits for the
    // display.
    virtual bool HasGraphicsCard() const = 0;
    // Whether that card is imitated, so that the processor draws after all.
    virtual bool IsCardImitated() const = 0;
    // Sends the rows from `first` up to, but not including, `last`. Creates the texture if it is unknown, and
    // frees it if `width` is 0.
    virtual void SendTexture(std::uint32_t texture, int width, int height, const std::uint32_t* pixels,
                             int first, int last) = 0;
    virtual void DrawTriangles(std::uint32_t texture, const std::vector<WindowVertex>& vertices,
                               const std::vector<int>& indices, PixelRect clip) = 0;
    virtual void Present() = 0;
    // Without a graphics card: shows a whole picture immediately, without waiting for the display.
    virtual void ShowPixels(const std::uint32_t* pixels, int width, int height) = 0;
};

// Shows why the game does not start, in a small message box of the system.
void ShowFault(const std::string& text);
