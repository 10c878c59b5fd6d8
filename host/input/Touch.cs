using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// The window, or a test, reports here what fingers and the mouse do. In the next frame, the <see cref="TapArea"/> and the
/// <see cref="DragArea"/> under the finger are told.
/// </summary>
public sealed class Touch
{
    // A finger that moves less than this share of the screen's height taps. If it moves further, it drags, provided that something can be
    // dragged there.
    const float MaxTapMovement = 12 / 1080f;

    readonly Run run;
    readonly DrawList drawList;

    /// <summary>What has happened since the last frame.</summary>
    readonly Queue<Action> events = new();
    readonly List<Contact> contacts = [];

    /// <summary>PERF: the result of <see cref="AllUnder"/>, which is reused.</summary>
    readonly List<Component> areasUnderPixel = [];

    public Touch(Run run)
    {
        this.run = run;
        drawList = new(run, forTouch: true);
        run.ReadInput += HandleEvents;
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

    public void Press(int fingerId, Vector2 pixel) => events.Enqueue(() => PressNow(fingerId, pixel));
    public void Move(int fingerId, Vector2 pixel) => events.Enqueue(() => MoveNow(fingerId, pixel));
    public void Release(int fingerId, Vector2 pixel) => events.Enqueue(() => ReleaseNow(fingerId, pixel));
    public void Wheel(Vector2 pixel, float steps) => events.Enqueue(() => DragUnder(pixel)?.Wheel(steps));

    /// <summary>How many fingers touch the screen. The pressed mouse counts as one.</summary>
    public int FingerCount => contacts.Count;

    /// <summary>Raised for each finger that touches the screen, whatever is under it.</summary>
    public event Action<Finger> FingerPressed = _ => { };

    /// <summary>Raised for each finger that leaves the screen, before anything is tapped.</summary>
    public event Action<Finger> FingerReleased = _ => { };

    /// <summary>Ends all touches without a tap. Called when the window loses the focus.</summary>
    public void Cancel() => events.Enqueue(() =>
    {
        while (contacts.Count > 0) End(contacts[^1], isTap: false);
    });

    /// <summary>The position of the mouse. Null if it is outside the window, or if there is no mouse.</summary>
    public Vector2? Mouse { get; set; }

    /// <summary>The area that a click would tap now.</summary>
    public TapArea? UnderMouse => Mouse is { } pixel ? FirstUnder(pixel) as TapArea : null;

    /// <summary>Handles what has happened since the last call. Called in each frame, and by <see cref="Hand"/> at once.</summary>
    internal void HandleEvents()
    {
        while (events.TryDequeue(out var inputEvent)) inputEvent();
    }

    void PressNow(int fingerId, Vector2 pixel)
    {
        bool isStillPressed = contacts.Exists(known => known.Finger.Id == fingerId);
        if (isStillPressed) ReleaseNow(fingerId, pixel);  // nobody has reported that it was lifted
        var contact = new Contact
        {
            Finger = new(fingerId, From: pixel, At: pixel, Moved: default),
            DragArea = DragUnder(pixel),
            TapArea = FirstUnder(pixel) as TapArea,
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
    void MoveNow(int fingerId, Vector2 pixel)
    {
        var contact = contacts.Find(known => known.Finger.Id == fingerId);
        if (contact == null) return;
        contact.Finger = contact.Finger with { Moved = pixel - contact.Finger.At, At = pixel };
        bool canBeginDrag = !contact.IsDragging && contact.DragArea != null;
        if (canBeginDrag && Vector2.Distance(contact.Finger.From, pixel) > MaxTapMovement * run.Get<Screen>().Size.Y)
        {
            contact.TapArea?.Release(contact.Finger, isTap: false);
            contact.TapArea = null;
            BeginDrag(contact);
        }
        if (contact.IsDragging) contact.DragArea?.Move(contact.Finger);
    }

    void ReleaseNow(int fingerId, Vector2 pixel)
    {
        MoveNow(fingerId, pixel);
        var contact = contacts.Find(known => known.Finger.Id == fingerId);
        if (contact == null) return;
        bool isTap = contact.TapArea != null && FirstUnder(pixel) == contact.TapArea;
        FingerReleased(contact.Finger);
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
        // The map's area has no size, because it is the whole view.
        bool isMouseOverList = Mouse is { } pixel && DragUnder(pixel) is { Size: not null };
        return IsUncovered(list, isMouseOverList ? Mouse!.Value : middle);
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
        areasUnderPixel.Clear();
        bool isMapCovered = false;
        Collect(drawList.Collect(), pixel, ref isMapCovered);
        return areasUnderPixel;
    }

    /// <summary>Adds everything under a pixel to <see cref="areasUnderPixel"/>, beginning with what is in front.</summary>
    /// <param name="isMapCovered">Whether something in front covers the map at this pixel.</param>
    void Collect(DrawGroup group, Vector2 pixel, ref bool isMapCovered)
    {
        int countBefore = areasUnderPixel.Count;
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
            if (isMap && isMapCovered) continue;  // a finger on a button must not drag the map behind the button
            areasUnderPixel.Add(entry.Component);
        }

        // Buttons and panels on a canvas cover the map. Between them, the player can still drag the map.
        bool hasFoundSomething = areasUnderPixel.Count > countBefore;
        bool isCanvas = group.Block is { CoversMap: true };
        if (hasFoundSomething && isCanvas) isMapCovered = true;
    }

    /// <summary>All areas that can be tapped, with their transformation to the screen. Those in front come last.</summary>
    internal IEnumerable<(TapArea Area, Matrix3x2 ToScreen)> TapAreas() => TapAreasIn(drawList.Collect());

    static IEnumerable<(TapArea, Matrix3x2)> TapAreasIn(DrawGroup group) => group.Sorted.ToArray().SelectMany(entry =>
    {
        if (entry.Group != null) return TapAreasIn(entry.Group);
        return entry.Component is TapArea area ? [(area, entry.Transform)] : [];
    });
}
