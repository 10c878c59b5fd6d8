using SkiaSharp;
using Wemble.Ui;
using static Wemble.DevTools.DebugPanel;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.DevTools;

/// <summary>One row of the panel's list. It shows an action with a button and the values that it uses, or a single value.</summary>
sealed class OptionRow(DebugPanel panel)
{
    public const float Width = 1310, Height = 114;
    const int MaxValuesBesideAction = 2;
    static readonly SKColor normalColour = new(0xFFF9E9C8), selectedColour = new(0xFFFFE08A), unavailableColour = new(0xFFD9214E);

    public ListRow<DebugOption> Make()
    {
        var row = Layers().Size(Width, Height);
        return new(row, option => row.Refill(() => [BuildRow(option)]));
    }

    Component BuildRow(DebugOption option)
    {
        string? unavailableReason = option.UnavailableReason;
        var nameColour = unavailableReason == null ? Theme.Ink : Theme.Greyed;
        var name = Row(14, TextLabel(option.Label, 30, nameColour), TextLabel(option.Group, 24, Teal)).To(Side.Left);
        var description = Speech(unavailableReason ?? option.About.Description).Sized(24)
            .Coloured(unavailableReason == null ? Theme.SoftInk : unavailableColour).OneLine().To(Side.Left);
        Component?[] controls = option.IsAction ? ActionControls(option) : [Editor(option, action: null)];
        return Row(Theme.Inner, [Column(2, name, description).Grow(), .. controls]).Pad(24, 0).Size(Width, Height - 10)
            .On(option == panel.Selected ? selectedColour : normalColour, cornerRadius: 22);
    }

    Component?[] ActionControls(DebugOption action)
    {
        var values = panel.Options.ValuesOf(action).Take(MaxValuesBesideAction);
        return [.. values.Select(value => Row(10, NameAndBounds(value), Editor(value, action))), RunButton(action)];
    }

    static Component NameAndBounds(DebugOption value) =>
        Column(0, TextLabel(value.Name, 22, Theme.Ink), value.Range == null ? null : TextLabel(value.Bounds, 20, Theme.SoftInk));

    Button RunButton(DebugOption action)
    {
        bool isAwaitingConfirmation = action == panel.AwaitingConfirmation;
        var look = action == panel.Selected ? ButtonLook.Primary : ButtonLook.Secondary;
        if (isAwaitingConfirmation) look = ButtonLook.Danger;
        string label = isAwaitingConfirmation ? "Sure?" : "Run";
        var button = Button(label, () => panel.RunOrAskToConfirm(action), look).Size(150, 76).Named(action.Name);
        button.Usable = action.UnavailableReason == null;
        return button;
    }

    /// <summary>
    /// The control with which a developer changes a value: a switch, buttons or a text field. A fixed value is only shown.
    /// </summary>
    /// <param name="action">The action beside which the control stands, if any. Enter in the text field runs it.</param>
    Component? Editor(DebugOption value, DebugOption? action)
    {
        if (value.UnavailableReason != null) return null;
        if (!value.CanBeSet) return TextLabel(value.Value, 26, Theme.Ink).Wide(520);
        if (value.ValueType == typeof(bool)) return Toggle(bool.Parse(value.Value), isOn => Set(value, $"{isOn}"));
        if (value.ValueType!.IsEnum)
        {
            bool hasRoomForAllChoices = action == null;
            return hasRoomForAllChoices ? ChoiceButtons(value) : NextChoiceButton(value);
        }

        var field = Field(value.ValueType == typeof(string) ? 380 : 190, value.Value, "").High(72).Named(value.Name);
        field.Changed += text => TrySet(value, text);  // while typing, the text may not be valid yet. Only Enter shows an error.
        field.KeyPressed += key =>
        {
            if (key == EditKey.Back) panel.Close();  // EditKey.Back is the Escape key
        };
        field.Submitted += text =>
        {
            bool isValid = Set(value, text);
            if (isValid && action != null) panel.RunOrAskToConfirm(action);
        };

        // Beside an action, the bounds are already shown under the value's name.
        bool showsBounds = action == null && value.Range != null;
        return showsBounds ? Row(10, TextLabel(value.Bounds, 20, Theme.SoftInk), field) : field;
    }

    /// <summary>One button for each possible value.</summary>
    Component ChoiceButtons(DebugOption value) =>
        ScrollSideways(Row(8, Each(Enum.GetNames(value.ValueType!), name => ChoiceButton(value, name, valueAfterClick: name))))
            .Size(700, 70);

    /// <summary>A single button, because there is little room beside an action. Each click chooses the next possible value.</summary>
    Button NextChoiceButton(DebugOption value)
    {
        string current = value.Value;
        string[] all = Enum.GetNames(value.ValueType!);
        string next = all[(Array.IndexOf(all, current) + 1) % all.Length];
        return ChoiceButton(value, current, valueAfterClick: next);
    }

    Button ChoiceButton(DebugOption value, string name, string valueAfterClick) =>
        Button(name, () => Set(value, valueAfterClick), name == value.Value ? ButtonLook.Gold : ButtonLook.Slot).High(56);

    /// <summary>Changes a value and shows it. If the text isn't valid, the console says why.</summary>
    bool Set(DebugOption value, string text)
    {
        string? error = TrySet(value, text);
        if (error != null) panel.Run.Note($"Warning: {error}");
        panel.Refresh();
        return error == null;
    }

    /// <returns>An error message if the text isn't a valid value. Null if the value was changed.</returns>
    static string? TrySet(DebugOption value, string text)
    {
        try { value.Set(text); }
        catch (FormatException e) { return e.Message; }
        return null;
    }
}
