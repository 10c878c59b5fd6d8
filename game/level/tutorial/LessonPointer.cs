namespace Wemble.Level;

/// <summary>Points from the board's side at a panel: an arrow at what is to be looked at, a hand at what is to be tapped.</summary>
sealed class LessonPointer(LevelHud hud, CoreHighlightItems item) : Component
{
    const float Air = 26, Swing = 36, Scale = 1.25f;
    float away;

    bool PointsLeft => item == CoreHighlightItems.TargetPanel;
    bool IsHand => item is not (CoreHighlightItems.TargetPanel or CoreHighlightItems.MovePanel);

    protected override void Created()
    {
        Object.Add(new Sprite(Run.Get<Pictures>().Of(IsHand ? "hint-hand-right" : PointsLeft ? "hint-arrow-left" : "hint-arrow-right")));
        Object.Scale = new(Scale, Scale, 1);
        Object.Value(0, Swing, .6, pixels => away = (float)pixels).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }

    protected override void LateFrame()
    {
        if (hud.PanelFor(item) is not { } part) return;
        float fromMiddle = (IsHand ? Air : part.Seat().Size.X / 2 + Air) + away;
        Object.WorldPosition = part.Object.ToWorld(new(PointsLeft ? fromMiddle : -fromMiddle, IsHand ? -Air : 0, 0));
    }
}
