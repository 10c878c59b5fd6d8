namespace Wemble.Ui;

/// <summary>Leads the eye from one label to the next: the dots fill whatever room the row leaves to their label.</summary>
public sealed class ExtendAndFillTextWithDots(Label text) : Component
{
    const double DotsALetter = 1.7;

    protected override void LateFrame()
    {
        if (text.Seat().Size.X <= 0) return;  // not laid out yet
        text.Text = string.Concat(Enumerable.Repeat(" . ", (int)Math.Round(text.Seat().Size.X / text.Size * DotsALetter)));
        Remove();
    }
}
