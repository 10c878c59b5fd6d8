using System.Numerics;

namespace Wemble.Host;

/// <summary>Brings fingers and the mouse to what lies under them, in front first. The window and tests report; frames read.</summary>
public sealed class Touch
{
    // Of the screen's height: a finger that rolls this little still taps.
    const float SteadyShare = 12 / 1080f;

    readonly Run run;
    readonly DrawList list;
    readonly Queue<Action> news = new();
    readonly List<Hold> holds = [];
    readonly List<Component> under = [];
    Vector2? mouse;

    public Touch(Run run)
    {
        this.run = run;
        list = new(run, forTouch: true);
        run.ReadInput += Read;
    }

    /// <summary>A finger that is down, and who heard of it.</summary>
    sealed class Hold
    {
        public Finger Finger;
        public TapArea? Tap;
        public DragArea? Drag;
        public bool Drags;
    }

    public void Press(int finger, Vector2 at) => news.Enqueue(() => PressNow(finger, at));
    public void Move(int finger, Vector2 at) => news.Enqueue(() => MoveNow(finger, at));
    public void Release(int finger, Vector2 at) => news.Enqueue(() => ReleaseNow(finger, at));
    public void Wheel(Vector2 at, float steps) => news.Enqueue(() => DragUnder(at)?.Wheel(steps));

    /// <summary>A finger came down somewhere, whoever takes it.</summary>
    public event Action<Finger> CameDown = _ => { };

    /// <summary>The window lost the fingers: nobody taps.</summary>
    public void Cancel() => news.Enqueue(() =>
    {
        while (holds.Count > 0) End(holds[^1], isTap: false);
    });

    /// <summary>Where the mouse is; null: outside, or there is none.</summary>
    public Vector2? Mouse { get => mouse; set => mouse = value; }

    /// <summary>What the mouse would tap.</summary>
    public TapArea? UnderMouse => mouse is { } at ? FirstUnder(at) as TapArea : null;

    internal void Read()
    {
        foreach (var hold in holds) hold.Drag?.Stay();
        while (news.TryDequeue(out var one)) one();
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
        hold.Drag?.Take(hold.Finger);
    }

    void MoveNow(int id, Vector2 at)
    {
        if (holds.Find(h => h.Finger.Id == id) is not { } hold) return;
        hold.Finger = hold.Finger with { Moved = at - hold.Finger.At, At = at };
        if (!hold.Drags && hold.Drag != null && Vector2.Distance(hold.Finger.From, at) > SteadyShare * run.Get<Screen>().Size.Y)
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

    /// <summary>What takes a tap there: an area, or something else that keeps taps from what is behind it.</summary>
    internal Component? FirstUnder(Vector2 pixel) => AllUnder(pixel) is [var first, ..] ? first : null;

    /// <summary>A list behind a button is dragged by it; nothing behind a sheet is.</summary>
    DragArea? DragUnder(Vector2 pixel)
    {
        foreach (var c in AllUnder(pixel))
            if (c is DragArea drag) return drag;
            else if (c is not TapArea) return null;
        return null;
    }

    /// <summary>Keys move the list under the mouse; where there is none, every list that no sheet covers.</summary>
    internal bool HearsKeys(DragArea list, Vector2 middle) =>
        Reaches(list, mouse is { } at && DragUnder(at) is { Size: not null } ? at : middle);

    bool Reaches(DragArea list, Vector2 pixel)
    {
        foreach (var c in AllUnder(pixel))
            if (c == list) return true;
            else if (c is not (TapArea or DragArea)) return false;
        return false;
    }

    List<Component> AllUnder(Vector2 pixel)
    {
        under.Clear();
        Collect(list.Collect(), pixel);
        return under;
    }

    /// <returns>True when something was met that keeps fingers from dragging the view.</returns>
    bool Collect(DrawGroup group, Vector2 pixel)
    {
        int before = under.Count;
        bool isKept = false;
        var entries = group.Sorted;
        for (int i = entries.Length - 1; i >= 0; i--)
        {
            if (!Matrix3x2.Invert(entries[i].Transform, out var back)) continue;
            var at = Vector2.Transform(pixel, back);
            if (entries[i].Group is { } inner)
            {
                if (inner.Block!.ClipArea is not { } cut || cut.Contains(at.X, at.Y)) isKept |= Collect(inner, pixel);
            }
            else if (entries[i].Component is ITouched touched && touched.Covers(at) && !(isKept && touched.IsBehindAll)) under.Add(entries[i].Component!);
        }
        return isKept || under.Count > before && group.Block is { KeepsDrags: true };
    }

    /// <summary>Every area that can be tapped somewhere, with its place on the screen; what is in front comes last.</summary>
    internal IEnumerable<(TapArea Area, Matrix3x2 Place)> Areas() => Areas(list.Collect());

    static IEnumerable<(TapArea, Matrix3x2)> Areas(DrawGroup group) => group.Sorted.ToArray().SelectMany(e =>
        e.Group != null ? Areas(e.Group) : e.Component is TapArea area ? [(area, e.Transform)] : []);
}
