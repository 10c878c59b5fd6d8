using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Handles the player's touches on an older item. Holding the item opens the picker. If the item can't be changed, a hint says so.
/// </summary>
sealed class ItemTouch(BaseMapItem item, ItemPicking picking) : Component
{
    /// <summary>How long the player must hold the item until the picker opens. If it is open already, a short touch is enough.</summary>
    const double HoldSeconds = .4, FastSeconds = .1;
    const double ToastDelay = .2;

    /// <summary>
    /// If the finger moves farther than these distances in pixels, the touch doesn't count as holding. The first is checked for the mouse
    /// while it is pressed, the second when the finger is lifted. Usually the map is dragged before that, which ends the touch, too.
    /// </summary>
    const float MaxMouseDistance = 44.7f, MaxDistanceAtRelease = 6;

    Routine? waiting;
    Finger finger;
    bool isDown;

    protected override void Enabled() => Run.Get<Touch>().FingerPressed += CancelOnSecondFinger;
    protected override void Disabled() => Run.Get<Touch>().FingerPressed -= CancelOnSecondFinger;

    public void AddArea(TapArea area)
    {
        area.Pressed += TouchDown;
        area.Released += TouchUp;
        area.Tapped += ShowHoldHint;
    }

    void TouchDown(Finger newFinger)
    {
        if (picking.IsLocked) return;
        finger = newFinger;
        isDown = true;
        waiting?.Stop();
        item.TouchDown();
        if (item is MapItemRemovable) return;  // the touch has removed it

        if (!item.CanShowItemSelectionUi()) waiting = Begin(ShowingNotSelectable());  // a hint says that the item can't be changed
        else if (picking.IsOpen) waiting = Begin(FastSelection());  // a short touch is enough to switch the open picker to this item
        else waiting = Begin(CountDown());  // the player must hold the item until the picker opens
    }

    void TouchUp(Finger liftedFinger)
    {
        isDown = false;  // ends the countdown, but after a short touch the picker still switches and the hint still appears
        float distance = Vector2.Distance(liftedFinger.From, liftedFinger.At);
        if (distance > MaxDistanceAtRelease) waiting?.Stop();
    }

    /// <summary>
    /// Tells the player to hold the item, if it still has its first look. Elements of the town can't be changed while they have their first
    /// look, so players may not expect that this item can.
    /// </summary>
    void ShowHoldHint()
    {
        if (item.CanShowItemSelectionUi() && item.GetCurrentState() == 0 && !picking.IsOpen)
            picking.ShowToast(LocalizationTerms.OlderItems.Hold, finger.At);
    }

    /// <summary>A second finger means that the player zooms the map.</summary>
    void CancelOnSecondFinger(Finger otherFinger)
    {
        if (isDown && otherFinger.Id != finger.Id) waiting?.Stop();
    }

    bool IsHeld
    {
        get
        {
            if (!isDown) return false;
            var mouse = Run.Get<Touch>().Mouse;

            // Finger 0 is the mouse.
            bool hasMouseMoved = finger.Id == 0 && mouse != null && Vector2.Distance(mouse.Value, finger.From) > MaxMouseDistance;
            return !hasMouseMoved;
        }
    }

    /// <summary>Fills the ring while the player holds the item, then opens the picker.</summary>
    IEnumerator<Wait> CountDown()
    {
        double startTime = Clock.Time;

        // The ring is hidden at the end of this block, also if the routine is stopped.
        using (picking.ShowRing(finger.At, HoldSeconds))
        {
            while (IsHeld && Clock.Time - startTime < HoldSeconds) yield return Wait.Frame;
        }
        if (IsHeld && !picking.IsLocked) picking.ShowSelectItemPopup(item);
    }

    /// <summary>Switches the open picker to this item.</summary>
    IEnumerator<Wait> FastSelection()
    {
        yield return Wait.Seconds(FastSeconds);
        if (!picking.IsLocked) picking.ShowSelectItemPopup(item);
    }

    IEnumerator<Wait> ShowingNotSelectable()
    {
        yield return Wait.Seconds(ToastDelay);
        picking.ShowToast(LocalizationTerms.Meta.NotSelectable, finger.At);
    }
}
