using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>Draws the eye to a booster or tool that would help: it swells twice, and rays turn behind it.</summary>
sealed class SlotAdvice(Slot slot, SceneObject rays) : Component
{
    const double SecondsBetween = 3;
    static readonly SKColor gold = new(0xFFFFC233);
    Routine? shown;

    public bool IsShown => rays.Active;

    /// <summary>The slot with its rays behind it.</summary>
    public static LayersBox Around(Slot slot, out SlotAdvice advice)
    {
        var rays = Rays(slot.Seat().Width!.Value * 2).At(.5f, .5f);
        rays.Object.Active = false;
        var part = Layers(rays, slot);
        advice = part.Object.Add(new SlotAdvice(slot, rays.Object));
        return part;
    }

    /// <summary>Golden, or they would not be seen on a panel.</summary>
    public static Sprite Rays(float size)
    {
        var rays = Kit.Rays(size, turnSeconds: 20);
        rays.Tint = gold;
        return rays;
    }

    /// <param name="stays">The rays go on turning until <see cref="Hide"/>.</param>
    public void Show(bool stays)
    {
        Hide();
        shown = Begin(Swell(stays));
    }

    public void Hide()
    {
        shown?.Stop();
        rays.Active = false;
    }

    IEnumerator<Wait> Swell(bool stays)
    {
        yield return Wait.Frame;
        rays.Active = true;
        for (int i = 0; i < 2; i++)
        {
            slot.Object.Punch(new(.2f, .2f, 0), .5, swings: 3);
            slot.Object.Throw("slot-hint");
            yield return Wait.Seconds(SecondsBetween);
        }
        rays.Active = stays;
    }
}
