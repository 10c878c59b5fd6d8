namespace Wemble.Foundation;

public enum OptionPlace { Anywhere, Map, Level }

/// <summary>Tells the developers' panel about a method or property of a plugged object. A number's bounds are its <c>[Range]</c>.</summary>
/// <param name="does">One line. The values that it names are shown beside the action.</param>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class OptionAttribute(string does, OptionPlace place = OptionPlace.Anywhere) : Attribute
{
    public string Does { get; } = does;
    public OptionPlace Place { get; } = place;

    /// <summary>The panel closes, to show what has come of it.</summary>
    public bool Hides { get; init; }

    /// <summary>It can't be taken back: a second click is wanted.</summary>
    public bool AsksTwice { get; init; }
}
