using System.Numerics;

namespace Wemble.Map;

/// <summary>A finger on an older item: held, it opens the picker; on what can't be changed it brings a word about that.</summary>
sealed class ItemTouch(BaseMapItem item, ItemPicking picking) : Component
{
    const double HoldSeconds = .4, FastSeconds = .1, ToastAfter = .2;

    // The ring waits a moment, or it would flash at the start of every drag.
    const double RingAfter = .1;

    /// <summary>In pixels. The map is dragged sooner than that, which ends the touch too.</summary>
    const float Swipe = 44.7f, Slip = 6;

    Routine? waiting;
    Finger finger;
    bool isDown;

    protected override void Enabled() => Run.Get<Touch>().CameDown += CancelForSecond;
    protected override void Disabled() => Run.Get<Touch>().CameDown -= CancelForSecond;

    public void Listen(TapArea area)
    {
        area.Pressed += TouchDown;
        area.Released += TouchUp;
        area.Tapped += TellToHold;
    }

    void TouchDown(Finger down)
    {
        if (picking.IsLocked) return;
        (finger, isDown) = (down, true);
        waiting?.Stop();
        item.TouchDown();
        if (item is MapItemRemovable) return;
        waiting = Begin(!item.CanShowItemSelectionUi() ? ShowingNotSelectable() : picking.IsOpen ? FastSelection() : CountDown());
    }

    void TouchUp(Finger up)
    {
        isDown = false;
        if (Vector2.Distance(up.From, up.At) > Slip) waiting?.Stop();
    }

    /// <summary>In the town a ruin can't be held, so nobody would try it here.</summary>
    void TellToHold()
    {
        if (item.CanShowItemSelectionUi() && item.GetCurrentState() == 0 && !picking.IsOpen)
            picking.ShowToast(LocalizationTerms.OlderItems.Hold, finger.At);
    }

    void CancelForSecond(Finger other)
    {
        if (isDown && other.Id != finger.Id) waiting?.Stop();
    }

    bool IsHeld => isDown && !(finger.Id == 0 && Run.Get<Touch>().Mouse is { } at && Vector2.Distance(at, finger.From) > Swipe);

    IEnumerator<Wait> CountDown()
    {
        double since = Clock.Time;
        while (IsHeld && Clock.Time - since < RingAfter) yield return Wait.Frame;
        if (!IsHeld) yield break;
        using (picking.ShowRing(finger.At, HoldSeconds - RingAfter))
            while (IsHeld && Clock.Time - since < HoldSeconds) yield return Wait.Frame;
        if (IsHeld && !picking.IsLocked) picking.ShowSelectItemPopup(item);
    }

    IEnumerator<Wait> FastSelection()
    {
        yield return Wait.Seconds(FastSeconds);
        if (!picking.IsLocked) picking.ShowSelectItemPopup(item);
    }

    IEnumerator<Wait> ShowingNotSelectable()
    {
        yield return Wait.Seconds(ToastAfter);
        picking.ShowToast(LocalizationTerms.Meta.NotSelectable, finger.At);
    }
}
