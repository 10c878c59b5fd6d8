using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>One action or value of a plugged object.</summary>
public sealed class DebugOption(object owner, MemberInfo member, string ownersGroup)
{
    readonly PropertyInfo? property = member as PropertyInfo;

    public object Owner => owner;
    public string Name => member.Name;
    public string Label => member.GetCustomAttribute<DisplayNameAttribute>()?.DisplayName ?? Name;
    public string Group { get; } = member.GetCustomAttribute<CategoryAttribute>()?.Category ?? ownersGroup;
    public OptionAttribute About { get; } = member.GetCustomAttribute<OptionAttribute>() ?? new("");
    public RangeAttribute? Range { get; } = member.GetCustomAttribute<RangeAttribute>();

    /// <summary>Null for an action.</summary>
    public Type? Kind => property?.PropertyType;
    public bool CanBeSet => property?.SetMethod?.IsPublic == true;
    public string Value => Convert.ToString(property!.GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null), CultureInfo.InvariantCulture) ?? "";
    public string Bounds => Range != null ? $"{Range.Minimum} to {Range.Maximum}" : Kind is { IsEnum: true } ? string.Join('|', Enum.GetNames(Kind)) : "";

    /// <summary>Null where it works now.</summary>
    public string? WhyNot => About.Place switch
    {
        OptionPlace.Map when MetaContainer.MetaGameController is not { IsMapInitialized: true } => "Works on the map only.",
        OptionPlace.Level when CoreContainer.LevelManager == null => "Works in a level only.",
        _ => null,
    };

    /// <summary>Whatever the case and the underscores; each word must be found.</summary>
    public bool Matches(string search) => search.Split(' ').All(word => Plain($"{Name} {Group} {About.Description}").Contains(Plain(word)));

    /// <summary>Where the search stands in its name; the largest number where it doesn't.</summary>
    public int PlaceInName(string search) => Plain(Name).IndexOf(Plain(search), StringComparison.Ordinal) is >= 0 and int place ? place : int.MaxValue;

    static string Plain(string text) => text.Replace("_", "").ToLowerInvariant();

    /// <exception cref="FormatException">Says what it takes.</exception>
    public void Set(string text)
    {
        if (!CanBeSet) throw new FormatException($"{Name} can't be set.");
        var converter = TypeDescriptor.GetConverter(Kind!);
        object? value = converter.IsValid(text) ? converter.ConvertFromInvariantString(text) : null;
        if (value == null || Range?.IsValid(value) == false) throw new FormatException($"{Name} takes {(Bounds.Length > 0 ? Bounds : Kind!.Name)}, not '{text}'.");
        property!.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    /// <returns>Ends when what it has started does.</returns>
    internal Task Call() => ((MethodInfo)member).Invoke(owner, BindingFlags.DoNotWrapExceptions, null, [], null) as Task ?? Task.CompletedTask;
}
