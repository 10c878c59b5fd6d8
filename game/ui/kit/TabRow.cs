namespace Wemble.Ui;

/// <summary>The tabs of a panel. One of them is open.</summary>
public sealed class TabRow(Component[] tabs, int open) : Component
{
    /// <summary>How far the open tab reaches down over the edge of the panel.</summary>
    const float OverlapWithPanel = 12;

    public const float TabWidth = 218, Gap = 14;

    public float ClosedHeight { get; init; } = 80;
    public float OpenHeight { get; init; } = 104;

    /// <summary>The index of the open tab.</summary>
    public int OpenIndex { get; private set; } = open;

    protected override void Created() => Show(OpenIndex);

    /// <summary>Puts a badge on the upper corner of a tab.</summary>
    public void AddBadge(int index, Component badge) => this.Holding(badge.At(0, 0, (index + 1) * (TabWidth + Gap) - 50, 4));

    public void Show(int index)
    {
        OpenIndex = index;
        for (int i = 0; i < tabs.Length; i++) SetLook(tabs[i], isOpen: i == index);
    }

    void SetLook(Component tab, bool isOpen)
    {
        tab.Object.Find<Pane>()!.Picture = Run.Get<Pictures>().Of(isOpen ? "tab-on" : "tab");
        tab.High(isOpen ? OpenHeight : ClosedHeight).Layout().Offset = new(0, isOpen ? OverlapWithPanel : 0);
        var words = tab.Object.FindBelow<Label>()!;
        if (isOpen) words.Coloured(Theme.Ink);
        else words.Coloured(Theme.CreamWhite, Look.Normal.Outline);
    }
}
