using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Fingers and the mouse. The window and tests report what they do. In the next frame the areas under them are told, beginning with those
/// in front.
/// </summary>
public sealed class Touch
{
    // A finger that moves less than this share of the screen's height taps. If it moves further, it drags.
    const float MaxTapMovement = 12 / 1080f;

    readonly Run run;
    readonly DrawList list;

    /// <summary>What has happened since the last frame.</summary>
    readonly Queue<Action> events = new();
    readonly List<Hold> holds = [];

    /// <summary>PERF: the result of <see cref="AllUnder"/>, which is reused.</summary>
    readonly List<Component> under = [];
    Vector2? mouse;

    public Touch(Run run)
    {
        this.run = run;
        list = new(run, forTouch: true);
        run.ReadInput += Read;
    }

    /// <summary>A finger that touches the screen, and the areas that get its events.</summary>
    sealed class Hold
    {
        public Finger Finger;
        public TapArea? Tap;
        public DragArea? Drag;

        /// <summary>Whether the finger has begun to drag.</summary>
        public bool Drags;
    }

    public void Press(int finger, Vector2 at) => events.Enqueue(() => PressNow(finger, at));
    public void Move(int finger, Vector2 at) => events.Enqueue(() => MoveNow(finger, at));
    public void Release(int finger, Vector2 at) => events.Enqueue(() => ReleaseNow(finger, at));
    public void Wheel(Vector2 at, float steps) => events.Enqueue(() => DragUnder(at)?.Wheel(steps));

    /// <summary>Raised for each finger that touches the screen, whatever is under it.</summary>
    public event Action<Finger> CameDown = _ => { };

    /// <summary>Ends all touches without a tap. Called when the window loses the focus.</summary>
    public void Cancel() => events.Enqueue(() =>
    {
        while (holds.Count > 0) End(holds[^1], isTap: false);
    });

    /// <summary>The position of the mouse. Null if it is outside the window, or if there is no mouse.</summary>
    public Vector2? Mouse { get => mouse; set => mouse = value; }

    /// <summary>The area that a click would tap now.</summary>
    public TapArea? UnderMouse => mouse is { } at ? FirstUnder(at) as TapArea : null;

    internal void Read()
    {
        foreach (var hold in holds) hold.Drag?.ForgetMovements();
        while (events.TryDequeue(out var inputEvent)) inputEvent();
    }

    void PressNow(int id, Vector2 at)
    {
        if (holds.Exists(h => h.Finger.Id == id)) ReleaseNow(id, at);
        var hold = new Hold { Finger = new(id, at, at, default), Drag = DragUnder(at), Tap = FirstUnder(at) as TapArea };
        holds.Add(hold);
        CameDown(hold.Finger);
        hold.Tap?.Press(hold.Finger);
        if (hold.Tap == null) BeginDrag(hold);
    }

    static void BeginDrag(Hold hold)
    {
        hold.Drags = true;
        hold.Drag?.BeginDrag(hold.Finger);
    }

    void MoveNow(int id, Vector2 at)
    {
        if (holds.Find(h => h.Finger.Id == id) is not { } hold) return;
        hold.Finger = hold.Finger with { Moved = at - hold.Finger.At, At = at };
        bool canBeginDrag = !hold.Drags && hold.Drag != null;
        if (canBeginDrag && Vector2.Distance(hold.Finger.From, at) > MaxTapMovement * run.Get<Screen>().Size.Y)
        {
            hold.Tap?.Release(hold.Finger, isTap: false);
            hold.Tap = null;
            BeginDrag(hold);
        }
        if (hold.Drags) hold.Drag?.Move(hold.Finger);
    }

    void ReleaseNow(int id, Vector2 at)
    {
        MoveNow(id, at);
        if (holds.Find(h => h.Finger.Id == id) is { } hold) End(hold, isTap: hold.Tap != null && FirstUnder(at) == hold.Tap);
    }

    void End(Hold hold, bool isTap)
    {
        holds.Remove(hold);
        hold.Drag?.Release(hold.Finger);
        hold.Tap?.Release(hold.Finger, isTap);
    }

    /// <summary>
    /// The component that gets a tap at this pixel: a <see cref="TapArea"/>, or a panel that keeps taps from what is behind it.
    /// </summary>
    internal Component? FirstUnder(Vector2 pixel) => AllUnder(pixel) is [var first, ..] ? first : null;

    /// <summary>Finds what a finger drags here. A list can be dragged at a button in it, but not through a panel that covers it.</summary>
    DragArea? DragUnder(Vector2 pixel)
    {
        foreach (var component in AllUnder(pixel))
        {
            if (component is DragArea drag) return drag;
            if (component is not TapArea) return null;
        }
        return null;
    }

    /// <summary>
    /// Whether the arrow keys scroll this list. If the mouse is over a list, they only scroll that one. Otherwise they scroll every list
    /// that isn't covered.
    /// </summary>
    /// <param name="middle">The middle of the list.</param>
    internal bool IsScrolledByKeys(DragArea list, Vector2 middle)
    {
        bool isMouseOverList = mouse is { } at && DragUnder(at) is { Size: not null };
        return Reaches(list, isMouseOverList ? mouse!.Value : middle);
    }

    bool Reaches(DragArea list, Vector2 pixel)
    {
        foreach (var component in AllUnder(pixel))
        {
            if (component == list) return true;
            if (component is not (TapArea or DragArea)) return false;
        }
        return false;
    }

    List<Component> AllUnder(Vector2 pixel)
    {
        under.Clear();
        Collect(list.Collect(), pixel);
        return under;
    }

    /// <summary>Adds everything under a pixel to <see cref="under"/>, beginning with what is in front.</summary>
    /// <returns>Whether something was found that keeps the player from dragging the view behind it.</returns>
    bool Collect(DrawGroup group, Vector2 pixel)
    {
        int countBefore = under.Count;
        bool blocksView = false;
        var entries = group.Sorted;
        for (int i = entries.Length - 1; i >= 0; i--)
        {
            var entry = entries[i];
            if (!Matrix3x2.Invert(entry.Transform, out var toLocal)) continue;
            var point = Vector2.Transform(pixel, toLocal);
            if (entry.Group != null)
            {
                bool isVisible = entry.Group.Block!.ClipArea is not { } clip || clip.Contains(point.X, point.Y);
                if (isVisible) blocksView |= Collect(entry.Group, pixel);
                continue;
            }
            if (entry.Component is not ITouched touched || !touched.Covers(point)) continue;
            if (blocksView && touched.IsBehindAll) continue;
            under.Add(entry.Component);
        }
        bool hasFoundSomething = under.Count > countBefore;
        return blocksView || (hasFoundSomething && group.Block is { KeepsDrags: true });
    }

    /// <summary>All areas that can be tapped, with their transformation to the screen. Those in front come last.</summary>
    internal IEnumerable<(TapArea Area, Matrix3x2 Place)> Areas() => Areas(list.Collect());

    static IEnumerable<(TapArea, Matrix3x2)> Areas(DrawGroup group) => group.Sorted.ToArray().SelectMany(e =>
        e.Group != null ? Areas(e.Group) : e.Component is TapArea area ? [(area, e.Transform)] : []);
}
