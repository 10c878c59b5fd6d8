using SDL;
using SkiaSharp;
using Wemble.Host;
using Wemble.Ui;
using static SDL.SDL3;
using static Wemble.Ui.Kit;

namespace Wemble.Desktop;

/// <summary>
/// Shows a message when the game can't start. The window needs no graphics driver. It draws the text with the game's own fonts, because on
/// Linux the message box of SDL can't always show Persian letters.
/// </summary>
static unsafe class MessageWindow
{
    const int Width = 1120, Height = 630;

    /// <summary>Shows the message and waits until the player closes it.</summary>
    /// <returns>False if the window can't be shown.</returns>
    public static bool TryShow(params string[] paragraphs)
    {
        using var picture = SKBitmap.Decode(Draw(paragraphs), new SKImageInfo(Width, Height, SKColorType.Rgba8888));
        var window = SDL_CreateWindow("Wemble", Width, Height, 0);
        if (window == null) return false;
        try
        {
            // Remove earlier clicks. They were meant for the game's window, and would close this one before the player can read it.
            SDL_PumpEvents();
            SDL_FlushEvents((uint)SDL_EventType.SDL_EVENT_FIRST, (uint)SDL_EventType.SDL_EVENT_LAST);
            var drawn = SDL_CreateSurfaceFrom(Width, Height, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(), picture.RowBytes);
            bool isShown = ShowUntilClosed(drawn, window);
            SDL_DestroySurface(drawn);
            return isShown;
        }
        finally { SDL_DestroyWindow(window); }
    }

    static bool ShowUntilClosed(SDL_Surface* drawn, SDL_Window* window)
    {
        SDL_Event next;
        bool isClosed;
        do
        {
            // Draw again after each event, because another window may have covered this one.
            if (!SDL_BlitSurface(drawn, null, SDL_GetWindowSurface(window), null)) return false;
            if (!SDL_UpdateWindowSurface(window)) return false;
            if (!SDL_WaitEvent(&next)) return false;
            isClosed = next.Type
                is SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP or SDL_EventType.SDL_EVENT_KEY_UP;
        }
        while (!isClosed);
        return true;
    }

    /// <summary>Draws the message as a dialog of the game, in a run of its own. Returns it as a PNG file.</summary>
    static byte[] Draw(string[] paragraphs)
    {
        using var run = new Run();
        using var here = run.Enter();
        run.Get<Screen>().Resize(new(Width, Height));
        Game.Prepare(run);
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        Canvas.InFrontOf(camera).Open(new Message(paragraphs));
        run.Play(.5);  // meanwhile the dialog is built, and the figure in it takes its pose
        return run.TakePicture();
    }

    sealed class Message(string[] paragraphs) : View
    {
        const float TextWidth = 1000;

        // The button does nothing by itself: any click or key closes the window.
        protected override Component Build() => Parts.Layers(
            Parts.Icon("level-noon").Cover(),
            Panel(Look.Normal, "Wemble", null,
            [
                Parts.Figure("toranj", 240, "sad"),
                .. paragraphs.Select(paragraph => Speech(paragraph).Sized(38).Wide(TextWidth)),
                IconButton("icon-check", () => { }),
            ]).Wide(TextWidth + 120)).Fill();
    }
}
