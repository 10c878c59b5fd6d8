namespace Wemble.Foundation;

/// <summary>The scenes in which an option of the developers' panel can be used.</summary>
public enum OptionPlace { Anywhere, Map, Level }

/// <summary>
/// Describes a method or property that appears in the developers' panel (see <see cref="DebugSockets.Options"/>). <c>[Range]</c> limits a
/// number.
/// </summary>
/// <param name="description">One line. If it names properties of the same object, the panel shows their fields beside the button.</param>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class OptionAttribute(string description, OptionPlace place = OptionPlace.Anywhere) : Attribute
{
    public string Description { get; } = description;
    public OptionPlace Place { get; } = place;

    /// <summary>Closes the panel after the click, so that the developer sees the result.</summary>
    public bool ClosesPanel { get; init; }

    /// <summary>Needs a second click, because the action can't be undone.</summary>
    public bool NeedsConfirmation { get; init; }
}
