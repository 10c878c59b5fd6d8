namespace Wemble.Foundation;

public enum OptionPlace { Anywhere, Map, Level }

/// <summary>Tells the developers' panel about a method or property of a plugged object. A number's bounds are its <c>[Range]</c>.</summary>
/// <param name="description">One line. The values that it names are shown beside the action.</param>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class OptionAttribute(string description, OptionPlace place = OptionPlace.Anywhere) : Attribute
{
    public string Description { get; } = description;
    public OptionPlace Place { get; } = place;

    /// <summary>The panel closes, to show what has come of it.</summary>
    public bool ClosesPanel { get; init; }

    /// <summary>It can't be taken back: a second click is wanted.</summary>
    public bool NeedsConfirmation { get; init; }
}
