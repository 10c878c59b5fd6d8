using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Fills the view, and hardly anything in it moves: a garden. What rests is painted once, together. Drawn anew in each frame are
/// only those who move, and what stands in front of them. For pictures and puppets.
/// </summary>
public sealed class Backdrop : Block
{
    const int RestsAfterFrames = 30;

    /// <summary>In pixels of the screen. Whoever is that near to something in front of him will soon be behind it.</summary>
    const float Soon = 80;

    struct Memory
    {
        public Matrix3x2 Place;
        public int Look;
        public long Since, LastSeen;
        public SKRect Area;
        public bool IsKept;
        public bool Hides;  // stands in front of somebody who moves
    }

    readonly Dictionary<Component, Memory> things = [];
    readonly List<SKRect> drawn = [];
    PaintedView? resting;
    int kept;
    long frame;
    bool isOnCard;

    /// <summary>Something of it is painted already.</summary>
    internal bool Rests => resting != null;

    protected override void Destroyed() => Forget();

    /// <summary>Something that lies below others has come to rest for good: they may be painted together with it again.</summary>
    public void LearnAnew()
    {
        foreach (var thing in things.Keys) CollectionsMarshal.GetValueRefOrNullRef(things, thing).Hides = false;
        Forget();
    }

    internal void Paint(ReadOnlySpan<DrawEntry> entries, Drawing drawing, Painter painter)
    {
        frame++;
        if (!Notice(entries) || isOnCard != painter.IsOnCard) Forget();
        if (resting == null && Choose(entries)) Keep(entries, drawing, painter);
        if (resting != null && PaintMoving(entries, drawing, painter)) return;
        Forget();
        foreach (ref readonly var entry in entries) PaintOne(entry, drawing, painter);
    }

    /// <summary>False when the picture of what rests is out of date.</summary>
    bool Notice(ReadOnlySpan<DrawEntry> entries)
    {
        int seen = 0;
        foreach (ref readonly var entry in entries)
        {
            ref var thing = ref Of(entry);
            int look = (entry.Thing as Seen)?.Look is { } own ? HashCode.Combine(own, entry.Alpha) : (int)frame;
            // Whoever comes back into view begins anew.
            if (thing.Place != entry.Place || thing.Look != look || thing.LastSeen != frame - 1)
                thing = new() { Place = entry.Place, Look = look, Since = frame, Area = thing.Area };
            thing.LastSeen = frame;
            if (thing.IsKept) seen++;
        }
        return seen == kept;
    }

    ref Memory Of(in DrawEntry entry) => ref CollectionsMarshal.GetValueRefOrAddDefault(things, entry.Thing ?? entry.Group!.Block!, out _);

    /// <summary>What can be painted first: it rests, and covers nothing that has to be drawn after.</summary>
    bool Choose(ReadOnlySpan<DrawEntry> entries)
    {
        drawn.Clear();
        foreach (ref readonly var entry in entries)
        {
            ref var thing = ref Of(entry);
            bool rests = frame - thing.Since >= RestsAfterFrames;
            thing.Hides |= rests && CoversDrawn(thing.Area);
            thing.IsKept = rests && !thing.Hides;
            if (thing.IsKept) kept++;
            else drawn.Add(rests ? thing.Area : SKRect.Inflate(thing.Area, Soon, Soon));
        }
        return kept > 0;
    }

    bool CoversDrawn(SKRect area)
    {
        foreach (var other in drawn)
            if (area.IntersectsWith(other)) return true;
        return false;
    }

    void Keep(ReadOnlySpan<DrawEntry> entries, Drawing drawing, Painter painter)
    {
        painter.BeginApart();
        foreach (ref readonly var entry in entries)
            if (Of(entry).IsKept) drawing.Paint(entry);
        resting = painter.EndApart();
        isOnCard = painter.IsOnCard;
    }

    /// <summary>False when somebody has come behind something that was painted before him.</summary>
    bool PaintMoving(ReadOnlySpan<DrawEntry> entries, Drawing drawing, Painter painter)
    {
        painter.Fill(resting!);
        drawn.Clear();
        foreach (ref readonly var entry in entries)
        {
            ref var thing = ref Of(entry);
            if (!thing.IsKept)
            {
                PaintOne(entry, drawing, painter);
                if (!thing.Area.IsEmpty) drawn.Add(thing.Area);
            }
            else if (CoversDrawn(thing.Area)) return false;
        }
        return true;
    }

    void PaintOne(in DrawEntry entry, Drawing drawing, Painter painter)
    {
        painter.Reach = SKRect.Empty;
        drawing.Paint(entry);
        Of(entry).Area = painter.Reach;
    }

    void Forget()
    {
        resting?.Dispose();
        resting = null;
        kept = 0;
        foreach (var thing in things.Keys)
        {
            ref var memory = ref CollectionsMarshal.GetValueRefOrNullRef(things, thing);
            if (memory.LastSeen < frame) things.Remove(thing);
            else memory.IsKept = false;
        }
    }
}
