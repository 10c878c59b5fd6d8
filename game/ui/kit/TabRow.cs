using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Tabs, one of them open.</summary>
public sealed class TabRow(Component[] tabs, int open) : Component
{
    // The open one is higher and reaches over the panel's rim into the panel.
    const float Rim = 12;

    public const float TabWidth = 218, Gap = 14;

    public float Height { get; init; } = 80;
    public float OpenHeight { get; init; } = 104;

    public int Open { get; private set; } = open;

    protected override void Created() => Show(Open);

    /// <summary>On a tab's upper corner.</summary>
    public void AddBadge(int index, Component badge) => this.Holding(badge.At(0, 0, (index + 1) * (TabWidth + Gap) - 50, 4));

    public void Show(int index)
    {
        Open = index;
        for (int i = 0; i < tabs.Length; i++) Dress(tabs[i], isOpen: i == index);
    }

    void Dress(Component tab, bool isOpen)
    {
        tab.Object.Find<Pane>()!.Picture = Run.Get<Pictures>().Of(isOpen ? "tab-on" : "tab");
        tab.High(isOpen ? OpenHeight : Height).Seat().Offset = new(0, isOpen ? Rim : 0);
        var words = tab.Object.FindBelow<Label>()!;
        if (isOpen) words.Coloured(Theme.Ink);
        else words.Coloured(Theme.CreamWhite, Look.Normal.Outline);
    }
}
