using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>The native window and its GL context.</summary>
sealed unsafe class Window : IDisposable
{
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;

    public Window(string title, Vector2? size)
    {
        ProcessMemory.Limit();  // once more, for measurements: they open a window without the program
        if (!InitialiseVideo())
            throw new NoWindowException($"No screen was found ({SDL_GetError()}). Start the game in a desktop session; on Linux, DISPLAY or WAYLAND_DISPLAY must be set.");
        // Neither is used: the order of drawing decides, and clips are drawn as masks.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        var (width, height) = size is { } asked ? ((int)asked.X, (int)asked.Y) : RoomOnScreen();
        window = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) throw NoGraphics();
        context = SDL_GL_CreateContext(window);
        if (context == null) throw NoGraphics();
        SDL_SetWindowMinimumSize(window, 640, 360);
        FollowsScreen = true;
    }

    /// <summary>
    /// PERF: where the session has no bus, the library would try to start one. For that the system copies the whole program, and all
    /// its threads wait: a tenth of a second.
    /// </summary>
    static bool InitialiseVideo()
    {
        const string bus = "DBUS_SESSION_BUS_ADDRESS";
        bool hasNoBus = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(bus) == null
            && !File.Exists(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") + "/bus");
        if (hasNoBus) SDL_setenv_unsafe(bus, "disabled:", 1);
        try { return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO); }
        finally
        {
            if (hasNoBus) SDL_unsetenv_unsafe(bus);  // other programs that the game opens may want one
        }
    }

    static NoWindowException NoGraphics() =>
        new($"The window could not be opened for drawing with OpenGL ({SDL_GetError()}). A graphics driver with OpenGL 2 or later is needed; on Linux, Mesa has one for every machine.");

    /// <summary>Most of the screen, in the game's own proportions.</summary>
    static (int Width, int Height) RoomOnScreen()
    {
        SDL_Rect room;
        var screen = SDL_GetPrimaryDisplay();
        if (!SDL_GetDisplayUsableBounds(screen, &room)) return (1600, 900);
        // Some systems measure windows in pixels. There a dense screen needs a larger window.
        int usual = (int)(900 * Math.Max(1, SDL_GetDisplayContentScale(screen)));
        int height = Math.Min(usual, Math.Min(room.h * 9 / 10, room.w * 9 / 10 * 9 / 16));
        return (height * 16 / 9, height);
    }

    /// <summary>Beside its title and in the bar of open windows.</summary>
    public void ShowIcon(SKImage picture)
    {
        var form = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        byte[] pixels = new byte[form.BytesSize];
        fixed (byte* first = pixels)
        {
            if (!picture.ReadPixels(form, (IntPtr)first, form.RowBytes)) return;
            var surface = SDL_CreateSurfaceFrom(form.Width, form.Height, SDL_PIXELFORMAT_RGBA32, (IntPtr)first, form.RowBytes);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>Showing a frame waits for the screen, so that pictures don't tear.</summary>
    public bool FollowsScreen { init => SDL_GL_SetSwapInterval(value ? 1 : 0); }

    public Vector2 Pixels
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return new(width, height);
        }
    }

    /// <summary>Pixels for one unit of the mouse's positions.</summary>
    public float Density => SDL_GetWindowPixelDensity(window);

    public void Show() => SDL_GL_SwapWindow(window);

    /// <summary>In front of the others, also from being minimised.</summary>
    public void Raise()
    {
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1");  // Windows may otherwise only let its button blink
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    public void ToggleFullScreen() =>
        SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    public bool TakesText
    {
        get => SDL_TextInputActive(window);
        set
        {
            if (value == TakesText) return;
            if (value) SDL_StartTextInput(window);
            else SDL_StopTextInput(window);
        }
    }

    /// <summary>A message box, where at least that can be shown.</summary>
    public static void Tell(string message) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Wemble", message, null);

    public void Dispose()
    {
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
        // The video system stays up for the next window: a virtual screen begins anew when its last program leaves it.
    }
}
