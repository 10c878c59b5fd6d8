namespace Wemble.Ui;

/// <summary>Fills a label with dots over its whole width, to connect the texts on both sides of it, as in a table of contents.</summary>
public sealed class ExtendAndFillTextWithDots(Label text) : Component
{
    const double DotsPerFontSize = 1.7;

    protected override void LateFrame()
    {
        float width = text.Layout().Size.X;
        if (width <= 0) return;  // not laid out yet
        int dotCount = (int)Math.Round(width / text.Size * DotsPerFontSize);
        text.Text = string.Concat(Enumerable.Repeat(" . ", dotCount));
        Remove();  // the dots are made only once
    }
}
