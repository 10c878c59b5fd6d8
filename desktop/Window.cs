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
        ProcessMemory.LimitUnusedMemory();  // before the graphics driver allocates memory
        if (!InitialiseVideo())
            throw new NoWindowException(
                $"No screen was found ({SDL_GetError()}). Start the game in a desktop session; "
                + "on Linux, DISPLAY or WAYLAND_DISPLAY must be set.");
        // The game needs neither a stencil nor a depth buffer.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        var (width, height) = size is { } given ? ((int)given.X, (int)given.Y) : DefaultSize();
        window = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) throw NoGraphics();
        context = SDL_GL_CreateContext(window);
        if (context == null) throw NoGraphics();
        SDL_SetWindowMinimumSize(window, 640, 360);
        UsesVerticalSync = true;
    }

    /// <summary>
    /// Starts SDL's video system. PERF: if the session has no D-Bus, SDL would try to start one, which stops all threads for a tenth of a
    /// second. So during the start an environment variable tells SDL not to.
    /// </summary>
    static bool InitialiseVideo()
    {
        const string busAddress = "DBUS_SESSION_BUS_ADDRESS";
        bool hasNoBus = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(busAddress) == null
            && !File.Exists(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") + "/bus");
        if (hasNoBus) SDL_setenv_unsafe(busAddress, "disabled:", 1);
        try { return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO); }
        finally
        {
            if (hasNoBus) SDL_unsetenv_unsafe(busAddress);  // programs that the game opens, such as the browser, may need D-Bus
        }
    }

    static NoWindowException NoGraphics() =>
        new($"The window could not be opened for drawing with OpenGL ({SDL_GetError()}). "
            + "A graphics driver with OpenGL 2 or later is needed; on Linux, Mesa has one for every machine.");

    /// <summary>1600 x 900, or nine tenths of a smaller screen. The proportions are always 16:9.</summary>
    static (int Width, int Height) DefaultSize()
    {
        SDL_Rect usable;
        var screen = SDL_GetPrimaryDisplay();
        if (!SDL_GetDisplayUsableBounds(screen, &usable)) return (1600, 900);
        float scale = Math.Max(1, SDL_GetDisplayContentScale(screen));  // 2 if the system's settings enlarge everything to 200 %
        int usualHeight = (int)(900 * scale);
        int maxWidth = usable.w * 9 / 10;
        int maxHeight = Math.Min(usable.h * 9 / 10, maxWidth * 9 / 16);
        int height = Math.Min(usualHeight, maxHeight);
        return (height * 16 / 9, height);
    }

    /// <summary>Sets the icon that the system shows in the title bar and in the task bar.</summary>
    public void ShowIcon(SKImage picture)
    {
        var format = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        byte[] pixels = new byte[format.BytesSize];
        fixed (byte* first = pixels)
        {
            if (!picture.ReadPixels(format, (IntPtr)first, format.RowBytes)) return;
            var surface = SDL_CreateSurfaceFrom(format.Width, format.Height, SDL_PIXELFORMAT_RGBA32, (IntPtr)first, format.RowBytes);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>Whether <see cref="ShowFrame"/> waits for the screen, so that no frame is shown half.</summary>
    public bool UsesVerticalSync { init => SDL_GL_SetSwapInterval(value ? 1 : 0); }

    public Vector2 SizeInPixels
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return new(width, height);
        }
    }

    /// <summary>SDL gives the mouse's position in points.</summary>
    public float PixelsPerPoint => SDL_GetWindowPixelDensity(window);

    /// <summary>Shows the frame that was drawn last.</summary>
    public void ShowFrame() => SDL_GL_SwapWindow(window);

    /// <summary>Brings the window to the front, even if it is minimised.</summary>
    public void Raise()
    {
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1");  // otherwise Windows may only let the button in the task bar blink
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    public void ToggleFullScreen() =>
        SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    /// <summary>Whether the window receives typed text. On some devices this also opens a keyboard on the screen.</summary>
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

    public static void ShowMessageBox(string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Wemble", message, null);

    public void Dispose()
    {
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
        // SDL's video system isn't closed, because tests open several windows. A virtual screen restarts when its last program disconnects.
    }
}
