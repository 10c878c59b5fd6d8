namespace Wemble.Ui;

/// <summary>Finds the tap area under the mouse. All buttons share it, so the search runs only once a frame.</summary>
sealed class MouseOver(Run run)
{
    long searchedInFrame = -1;
    TapArea? area;

    public TapArea? Area
    {
        get
        {
            if (searchedInFrame == run.Clock.Frame) return area;
            searchedInFrame = run.Clock.Frame;
            area = run.Get<Touch>().UnderMouse;
            return area;
        }
    }
}
