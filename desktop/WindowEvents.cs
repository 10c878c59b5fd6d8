using System.Numerics;
using SDL;
using Wemble.Host;
using static SDL.SDL3;

namespace Wemble.Desktop;

/// <summary>Passes the window's events on to the run: mouse, fingers, keys, size, pause, focus and closing.</summary>
sealed unsafe class WindowEvents(Window window, Run run)
{
    /// <summary>The mouse counts as the finger with this id.</summary>
    const int MouseId = 0;

    readonly Touch touch = run.Get<Touch>();
    readonly Keys keys = run.Get<Keys>();

    // The pressed keys, with the meaning that each had when it was pressed. The meaning depends on Ctrl, which the player may release
    // first.
    readonly Dictionary<SDL_Scancode, EditKey> heldKeys = [];

    public bool IsMinimised { get; private set; }
    public bool IsFocused { get; private set; } = true;

    /// <summary>Handles all events that have arrived.</summary>
    public void HandleAll()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) Handle(e);
        window.TakesText = keys.WantsText;
    }

    /// <summary>Waits for the next event, at most this long, and handles it. Used while no frames are shown.</summary>
    public void Wait(int milliseconds)
    {
        SDL_Event e;
        if (SDL_WaitEventTimeout(&e, milliseconds)) Handle(e);
    }

    void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when IsLeftButton(e.button):
                touch.Press(MouseId, ToPixel(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when IsLeftButton(e.button):
                touch.Release(MouseId, ToPixel(e.button.x, e.button.y));
                break;
            // SDL also reports each finger as a mouse. Fingers have events of their own below.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.which != SDL_TOUCH_MOUSEID:
                MoveMouse(ToPixel(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: touch.Wheel(ToPixel(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: touch.Mouse = null; break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: touch.Press(IdOf(e.tfinger), ToPixel(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: touch.Move(IdOf(e.tfinger), ToPixel(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: touch.Release(IdOf(e.tfinger), ToPixel(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: touch.Cancel(); break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN: HandleKeyDown(e.key); break;
            case SDL_EventType.SDL_EVENT_KEY_UP when heldKeys.Remove(e.key.scancode, out var key): keys.Release(key); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT when e.text.GetText() is { Length: > 0 } text: keys.Type(text); break;

            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: run.Get<Screen>().Resize(window.SizeInPixels); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: SetMinimised(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED: SetMinimised(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: SetFocused(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                touch.Cancel();
                keys.ReleaseAll();
                SetFocused(false);
                break;
            case SDL_EventType.SDL_EVENT_QUIT: run.Get<GameExit>().OnWindowCloseButton(); break;
        }
    }

    static bool IsLeftButton(in SDL_MouseButtonEvent e) => e.Button == SDLButton.SDL_BUTTON_LEFT && e.which != SDL_TOUCH_MOUSEID;

    Vector2 ToPixel(float x, float y) => new Vector2(x, y) * window.PixelsPerPoint;
    Vector2 ToPixel(in SDL_TouchFingerEvent e) => new Vector2(e.x, e.y) * window.SizeInPixels;

    /// <summary>Fingers have the ids from 1 on.</summary>
    static int IdOf(in SDL_TouchFingerEvent e) => 1 + (int)((ulong)e.fingerID % int.MaxValue);

    void MoveMouse(Vector2 position)
    {
        touch.Mouse = position;
        touch.Move(MouseId, position);
    }

    void SetFocused(bool isFocused)
    {
        IsFocused = isFocused;
        run.TellFocused(isFocused);
    }

    /// <summary>The game is paused while the window is minimised.</summary>
    void SetMinimised(bool isMinimised)
    {
        if (IsMinimised == isMinimised) return;
        IsMinimised = isMinimised;
        touch.Cancel();
        run.TellPaused(isMinimised);
        if (isMinimised) run.Get<Prefs>().FlushNow();
    }

    void HandleKeyDown(in SDL_KeyboardEvent e)
    {
        bool isAltPressed = (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        bool isFullScreenKey = e.key == SDL_Keycode.SDLK_F11 || (e.key == SDL_Keycode.SDLK_RETURN && isAltPressed);
        if (isFullScreenKey && !e.repeat)
        {
            window.ToggleFullScreen();
            return;
        }
        if (MeaningOf(e) is not { } key) return;

        // While a key is held, the system repeats it. Some keys must act only once.
        bool actsOnce = key is EditKey.Back or EditKey.Enter or EditKey.Space or EditKey.F12;
        if (e.repeat && actsOnce) return;

        // Pressing or releasing Ctrl changes the meaning of a held key.
        bool isHeld = heldKeys.TryGetValue(e.scancode, out var earlierMeaning);
        if (isHeld && earlierMeaning != key) keys.Release(earlierMeaning);
        heldKeys[e.scancode] = key;
        keys.Hold(key);
    }

    static EditKey? MeaningOf(in SDL_KeyboardEvent e)
    {
        if ((e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0)
            return e.key switch
            {
                SDL_Keycode.SDLK_A => EditKey.SelectAll,
                SDL_Keycode.SDLK_C => EditKey.Copy,
                SDL_Keycode.SDLK_X => EditKey.Cut,
                SDL_Keycode.SDLK_V => EditKey.Paste,
                _ => null,
            };
        return e.key switch
        {
            SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => EditKey.Back,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => EditKey.Enter,
            SDL_Keycode.SDLK_BACKSPACE => EditKey.Backspace,
            SDL_Keycode.SDLK_DELETE => EditKey.Delete,
            SDL_Keycode.SDLK_LEFT => EditKey.Left,
            SDL_Keycode.SDLK_RIGHT => EditKey.Right,
            SDL_Keycode.SDLK_HOME => EditKey.Home,
            SDL_Keycode.SDLK_END => EditKey.End,
            SDL_Keycode.SDLK_TAB => EditKey.Tab,
            SDL_Keycode.SDLK_UP => EditKey.Up,
            SDL_Keycode.SDLK_DOWN => EditKey.Down,
            SDL_Keycode.SDLK_SPACE => EditKey.Space,
            SDL_Keycode.SDLK_F12 => EditKey.F12,
            SDL_Keycode.SDLK_PLUS or SDL_Keycode.SDLK_EQUALS or SDL_Keycode.SDLK_KP_PLUS => EditKey.Plus,
            SDL_Keycode.SDLK_MINUS or SDL_Keycode.SDLK_KP_MINUS => EditKey.Minus,
            _ => MeaningOfPosition(e.scancode),  // W, A, S and D
        };
    }

    /// <summary>
    /// These keys move the town. They count by their position on the keyboard, whichever letters the player's keyboard has there.
    /// </summary>
    static EditKey? MeaningOfPosition(SDL_Scancode position) => position switch
    {
        SDL_Scancode.SDL_SCANCODE_W => EditKey.W,
        SDL_Scancode.SDL_SCANCODE_A => EditKey.A,
        SDL_Scancode.SDL_SCANCODE_S => EditKey.S,
        SDL_Scancode.SDL_SCANCODE_D => EditKey.D,
        _ => null,
    };
}
