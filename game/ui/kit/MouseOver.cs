namespace Wemble.Ui;

/// <summary>What the mouse would tap, asked for once a frame.</summary>
sealed class MouseOver(Run run)
{
    long askedAt = -1;
    TapArea? area;

    public TapArea? Area
    {
        get
        {
            if (askedAt == run.Clock.Frame) return area;
            askedAt = run.Clock.Frame;
            return area = run.Get<Touch>().UnderMouse;
        }
    }
}
