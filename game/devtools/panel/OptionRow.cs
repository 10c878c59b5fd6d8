using SkiaSharp;
using Wemble.Ui;
using static Wemble.DevTools.DebugPanel;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.DevTools;

/// <summary>A line of the panel: an action with the values that it reads, or a value by itself.</summary>
sealed class OptionRow(DebugPanel panel)
{
    public const float Width = 1310, Height = 114;
    const int MostValuesBeside = 2;
    static readonly SKColor plain = new(0xFFF9E9C8), marked = new(0xFFFFE08A), alarm = new(0xFFD9214E);

    public ListRow<DebugOption> Make()
    {
        var row = Layers().Size(Width, Height);
        return new(row, option => row.Refill(() => [Line(option)]));
    }

    Component Line(DebugOption option)
    {
        string? why = option.WhyNot;
        var name = Row(14, Words(option.Label, 30, why == null ? Theme.Ink : Theme.Greyed), Words(option.Group, 24, Teal)).To(Side.Left);
        var does = Speech(why ?? option.About.Description).Sized(24).Coloured(why == null ? Theme.SoftInk : alarm).OneLine().To(Side.Left);
        Component?[] controls = option.Kind != null ? [Editor(option, null)]
            : [.. panel.Options.ValuesOf(option).Take(MostValuesBeside).Select(value => Row(10, NameOf(value), Editor(value, option))), RunButton(option)];
        return Row(Theme.Inner, [Column(2, name, does).Grow(), .. controls]).Pad(24, 0).Size(Width, Height - 10).On(option == panel.Chosen ? marked : plain, round: 22);
    }

    static Component NameOf(DebugOption value) =>
        Column(0, Words(value.Name, 22, Theme.Ink), value.Range == null ? null : Words(value.Bounds, 20, Theme.SoftInk));

    Button RunButton(DebugOption action)
    {
        bool isDoubted = action == panel.Doubted;
        var look = isDoubted ? ButtonLook.Danger : action == panel.Chosen ? ButtonLook.Primary : ButtonLook.Secondary;
        var button = Button(isDoubted ? "Sure?" : "Run", () => panel.Do(action), look).Size(150, 76).Named(action.Name);
        button.Usable = action.WhyNot == null;
        return button;
    }

    /// <param name="action">That it stands beside: Enter in its field runs that.</param>
    Component? Editor(DebugOption value, DebugOption? action)
    {
        if (value.WhyNot != null) return null;
        if (!value.CanBeSet) return Words(value.Value, 26, Theme.Ink).Wide(520);
        if (value.Kind == typeof(bool)) return Toggle(bool.Parse(value.Value), isOn => Set(value, $"{isOn}"));
        if (value.Kind!.IsEnum) return action == null ? Choices(value) : Choice(value, value.Value, next: true);
        var field = Field(value.Kind == typeof(string) ? 380 : 190, value.Value, "").High(72).Named(value.Name);
        field.Changed += text => TrySet(value, text);
        field.KeyPressed += key =>
        {
            if (key == EditKey.Back) panel.Close();
        };
        field.Submitted += text =>
        {
            if (Set(value, text)) panel.Do(action);
        };
        return action != null || value.Range == null ? field : Row(10, Words(value.Bounds, 20, Theme.SoftInk), field);
    }

    Component Choices(DebugOption value) => ScrollSideways(Row(8, Each(Enum.GetNames(value.Kind!), name => Choice(value, name, next: false)))).Size(700, 70);

    /// <param name="next">Beside an action there is room for one button: it goes through the choices.</param>
    Button Choice(DebugOption value, string name, bool next)
    {
        string[] all = Enum.GetNames(value.Kind!);
        return Button(name, () => Set(value, next ? all[(Array.IndexOf(all, name) + 1) % all.Length] : name), name == value.Value ? ButtonLook.Gold : ButtonLook.Slot).High(56);
    }

    bool Set(DebugOption value, string text)
    {
        string? fault = TrySet(value, text);
        if (fault != null) panel.Run.Note($"Warning: {fault}");
        panel.Refresh();
        return fault == null;
    }

    /// <returns>Why not.</returns>
    static string? TrySet(DebugOption value, string text)
    {
        try { value.Set(text); }
        catch (FormatException e) { return e.Message; }
        return null;
    }
}
