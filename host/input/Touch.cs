using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Receives from the window, or from tests, what fingers and the mouse do. In the next frame it tells the area in front that can be tapped
/// there, and the one that can be dragged.
/// </summary>
public sealed class Touch
{
    // A finger that moves less than this share of the screen's height taps. If it moves further, it drags, provided that something can be
    // dragged there.
    const float MaxTapMovement = 12 / 1080f;

    readonly Run run;
    readonly DrawList list;

    /// <summary>What has happened since the last frame.</summary>
    readonly Queue<Action> events = new();
    readonly List<Contact> contacts = [];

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
    sealed class Contact
    {
        public Finger Finger;
        public TapArea? TapArea;
        public DragArea? DragArea;

        /// <summary>Whether the finger has begun to drag.</summary>
        public bool IsDragging;
    }

    public void Press(int finger, Vector2 at) => events.Enqueue(() => PressNow(finger, at));
    public void Move(int finger, Vector2 at) => events.Enqueue(() => MoveNow(finger, at));
    public void Release(int finger, Vector2 at) => events.Enqueue(() => ReleaseNow(finger, at));
    public void Wheel(Vector2 at, float steps) => events.Enqueue(() => DragUnder(at)?.Wheel(steps));

    /// <summary>Raised for each finger that touches the screen, whatever is under it.</summary>
    public event Action<Finger> FingerPressed = _ => { };

    /// <summary>Ends all touches without a tap. Called when the window loses the focus.</summary>
    public void Cancel() => events.Enqueue(() =>
    {
        while (contacts.Count > 0) End(contacts[^1], isTap: false);
    });

    /// <summary>The position of the mouse. Null if it is outside the window, or if there is no mouse.</summary>
    public Vector2? Mouse { get => mouse; set => mouse = value; }

    /// <summary>The area that a click would tap now.</summary>
    public TapArea? UnderMouse => mouse is { } at ? FirstUnder(at) as TapArea : null;

    internal void Read()
    {
        while (events.TryDequeue(out var inputEvent)) inputEvent();
    }

    /// <param name="id">The number of the finger.</param>
    void PressNow(int id, Vector2 at)
    {
        bool isStillPressed = contacts.Exists(known => known.Finger.Id == id);
        if (isStillPressed) ReleaseNow(id, at);  // nobody has reported that it was lifted
        var contact = new Contact
        {
            Finger = new(id, From: at, At: at, Moved: default),
            DragArea = DragUnder(at),
            TapArea = FirstUnder(at) as TapArea,
        };
        contacts.Add(contact);
        FingerPressed(contact.Finger);
        if (contact.TapArea == null) BeginDrag(contact);
        else contact.TapArea.Press(contact.Finger);  // a drag begins when the finger has moved far enough
    }

    static void BeginDrag(Contact contact)
    {
        contact.IsDragging = true;
        contact.DragArea?.BeginDrag(contact.Finger);
    }

    /// <summary>Moves a finger. If it has moved too far for a tap, it begins to drag instead.</summary>
    /// <param name="id">The number of the finger.</param>
    void MoveNow(int id, Vector2 at)
    {
        var contact = contacts.Find(known => known.Finger.Id == id);
        if (contact == null) return;
        contact.Finger = contact.Finger with { Moved = at - contact.Finger.At, At = at };
        bool canBeginDrag = !contact.IsDragging && contact.DragArea != null;
        if (canBeginDrag && Vector2.Distance(contact.Finger.From, at) > MaxTapMovement * run.Get<Screen>().Size.Y)
        {
            contact.TapArea?.Release(contact.Finger, isTap: false);
            contact.TapArea = null;
            BeginDrag(contact);
        }
        if (contact.IsDragging) contact.DragArea?.Move(contact.Finger);
    }

    void ReleaseNow(int id, Vector2 at)
    {
        MoveNow(id, at);
        var contact = contacts.Find(known => known.Finger.Id == id);
        if (contact == null) return;
        bool isTap = contact.TapArea != null && FirstUnder(at) == contact.TapArea;
        End(contact, isTap);
    }

    void End(Contact contact, bool isTap)
    {
        contacts.Remove(contact);
        contact.DragArea?.Release(contact.Finger);
        contact.TapArea?.Release(contact.Finger, isTap);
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
            if (component is not TapArea) return null;  // a panel covers what is behind it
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
        return IsUncovered(list, isMouseOverList ? mouse!.Value : middle);
    }

    /// <summary>Whether no <see cref="Shade"/> covers the list at this pixel. The buttons in the list don't count.</summary>
    bool IsUncovered(DragArea list, Vector2 pixel)
    {
        foreach (var component in AllUnder(pixel))  // what is in front comes first
        {
            if (component == list) return true;
            if (component is Shade) return false;
        }
        return false;  // the list isn't at this pixel
    }

    /// <summary>All areas under a pixel, beginning with the one in front.</summary>
    List<Component> AllUnder(Vector2 pixel)
    {
        under.Clear();
        bool isMapCovered = false;
        Collect(list.Collect(), pixel, ref isMapCovered);
        return under;
    }

    /// <summary>
    /// Adds everything under a pixel to <see cref="under"/>, beginning with what is in front. The map is left out if something in a block
    /// with <see cref="Block.CoversMap"/> is in front of it, because a finger on a button must not drag the map.
    /// </summary>
    /// <param name="isMapCovered">Whether something in front covers the map at this pixel.</param>
    void Collect(DrawGroup group, Vector2 pixel, ref bool isMapCovered)
    {
        int countBefore = under.Count;
        var entries = group.Sorted;
        for (int i = entries.Length - 1; i >= 0; i--)  // from front to back
        {
            var entry = entries[i];
            var entryToScreen = entry.Transform;
            if (!Matrix3x2.Invert(entryToScreen, out var screenToEntry)) continue;
            var pointInEntry = Vector2.Transform(pixel, screenToEntry);
            if (entry.Group != null)
            {
                var clipArea = entry.Group.Block!.ClipArea;
                bool isVisible = clipArea == null || clipArea.Value.Contains(pointInEntry.X, pointInEntry.Y);
                if (isVisible) Collect(entry.Group, pixel, ref isMapCovered);
                continue;
            }
            if (entry.Component is not ITouched touched || !touched.Covers(pointInEntry)) continue;
            bool isMap = touched.IsBehindAll;
            if (isMap && isMapCovered) continue;
            under.Add(entry.Component);
        }
        bool hasFoundSomething = under.Count > countBefore;
        if (hasFoundSomething && group.Block is { CoversMap: true }) isMapCovered = true;
    }

    /// <summary>All areas that can be tapped, with their transformation to the screen. Those in front come last.</summary>
    internal IEnumerable<(TapArea Area, Matrix3x2 ToScreen)> Areas() => Areas(list.Collect());

    static IEnumerable<(TapArea, Matrix3x2)> Areas(DrawGroup group) => group.Sorted.ToArray().SelectMany(e =>
        e.Group != null ? Areas(e.Group) : e.Component is TapArea area ? [(area, e.Transform)] : []);
}
