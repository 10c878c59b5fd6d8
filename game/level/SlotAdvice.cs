using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>Recommends a booster or tool to the player: its slot wobbles twice, and golden rays turn behind it.</summary>
sealed class SlotAdvice(Slot slot, SceneObject rays) : Component
{
    const double SecondsBetweenWobbles = 3;
    static readonly SKColor gold = new(0xFFFFC233);
    Routine? animation;

    public bool IsShown => rays.Active;

    /// <returns>A component with the slot, and behind it the rays, which are hidden at first.</returns>
    public static LayersBox Around(Slot slot, out SlotAdvice advice)
    {
        var rays = Rays(slot.Layout().Width!.Value * 2).At(.5f, .5f);
        rays.Object.Active = false;
        var part = Layers(rays, slot);
        advice = part.Object.Add(new SlotAdvice(slot, rays.Object));
        return part;
    }

    /// <summary>Rays that turn slowly. They are golden, because the usual white ones can't be seen on a panel.</summary>
    public static Sprite Rays(float size)
    {
        var rays = Kit.Rays(size, turnSeconds: 20);
        rays.Tint = gold;
        return rays;
    }

    /// <param name="raysStay">Whether the rays stay visible after the slot has wobbled, until <see cref="Hide"/> is called.</param>
    public void Show(bool raysStay)
    {
        Hide();
        animation = Begin(Wobble(raysStay));
    }

    public void Hide()
    {
        animation?.Stop();
        rays.Active = false;
    }

    IEnumerator<Wait> Wobble(bool raysStay)
    {
        yield return Wait.Frame;  // a panel that opens now only gets its layout at the end of this frame
        rays.Active = true;
        for (int i = 0; i < 2; i++)
        {
            slot.Object.Punch(new(.2f, .2f, 0), .5, swings: 3);
            slot.Object.StartBurst("slot-hint");
            yield return Wait.Seconds(SecondsBetweenWobbles);
        }
        rays.Active = raysStay;
    }
}
