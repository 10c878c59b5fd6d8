namespace Wemble.Level;

/// <summary>
/// Points at a panel beside the board during a lesson. An arrow means that the player should look at the panel, a hand that they should tap
/// it.
/// </summary>
sealed class LessonPointer(LevelHud hud, CoreHighlightItems item) : Component
{
    const float Gap = 26, SwingDistance = 36, Scale = 1.25f;
    float swing;

    bool IsArrow => item is CoreHighlightItems.TargetPanel or CoreHighlightItems.MovePanel;
    bool IsHand => !IsArrow;

    /// <summary>The target panel is on the left side of the board, all others are on the right.</summary>
    bool PointsLeft => item == CoreHighlightItems.TargetPanel;

    string PictureName
    {
        get
        {
            if (IsHand) return "hint-hand-right";
            return PointsLeft ? "hint-arrow-left" : "hint-arrow-right";
        }
    }

    protected override void Created()
    {
        Object.Add(new Sprite(Run.Get<Pictures>().Of(PictureName)));
        Object.Scale = new(Scale, Scale, 1);
        Object.Animate(0, SwingDistance, .6, pixels => swing = (float)pixels).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }

    /// <summary>Follows the panel, because it can move when the window changes.</summary>
    protected override void LateFrame()
    {
        var panel = hud.PanelFor(item);
        if (panel == null) return;

        // An arrow stands beside the panel, a hand on it.
        float distance = IsHand ? Gap + swing : panel.Layout().Size.X / 2 + Gap + swing;
        float x = PointsLeft ? distance : -distance;  // a pointer to the left stands on the panel's right side
        float y = IsHand ? -Gap : 0;
        Object.WorldPosition = panel.Object.ToWorld(new(x, y, 0));
    }
}
