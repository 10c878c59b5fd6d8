using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// An option of the developers' panel. It is a public member of an object in <see cref="DebugSockets.Options"/>: a method is an action that
/// the developer can run, and a property is a value that they can read or set.
/// </summary>
/// <param name="defaultGroup">The option's group, unless the member has a <see cref="CategoryAttribute"/> of its own.</param>
public sealed class DebugOption(object owner, MemberInfo member, string defaultGroup)
{
    readonly PropertyInfo? property = member as PropertyInfo;

    public object Owner => owner;
    public string Name => member.Name;
    public string Label => member.GetCustomAttribute<DisplayNameAttribute>()?.DisplayName ?? Name;
    public string Group { get; } = member.GetCustomAttribute<CategoryAttribute>()?.Category ?? defaultGroup;
    public OptionAttribute About { get; } = member.GetCustomAttribute<OptionAttribute>() ?? new("");
    public RangeAttribute? Range { get; } = member.GetCustomAttribute<RangeAttribute>();

    public bool IsAction => property == null;

    /// <summary>The type of the value. Null for an action.</summary>
    public Type? ValueType => property?.PropertyType;
    public bool CanBeSet => property?.SetMethod?.IsPublic == true;

    /// <summary>The current value as a text. Only for values, not for actions.</summary>
    public string Value
    {
        get
        {
            object? value = property!.GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null);
            return Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        }
    }

    /// <summary>The possible values, such as "1 to 100" or "Map|Level". Empty if there is no restriction.</summary>
    public string Bounds
    {
        get
        {
            if (Range != null) return $"{Range.Minimum} to {Range.Maximum}";
            return ValueType is { IsEnum: true } ? string.Join('|', Enum.GetNames(ValueType)) : "";
        }
    }

    /// <summary>Says why the option can't be used in the current scene. Null if it can be used.</summary>
    public string? UnavailableReason => About.Place switch
    {
        OptionPlace.Map when MetaContainer.MetaGameController is not { IsMapInitialized: true } => "Works on the map only.",
        OptionPlace.Level when CoreContainer.LevelManager == null => "Works in a level only.",
        _ => null,
    };

    /// <summary>
    /// Whether each word of the search appears in the option's name, group or description. Case and underscores don't matter.
    /// </summary>
    public bool Matches(string search) =>
        search.Split(' ').All(word => Simplify($"{Name} {Group} {About.Description}").Contains(Simplify(word)));

    /// <summary>Where the searched text begins in the option's name. <see cref="int.MaxValue"/> if the name doesn't contain it.</summary>
    public int PositionInName(string search)
    {
        int position = Simplify(Name).IndexOf(Simplify(search), StringComparison.Ordinal);
        return position >= 0 ? position : int.MaxValue;
    }

    static string Simplify(string text) => text.Replace("_", "").ToLowerInvariant();

    /// <exception cref="FormatException">The option doesn't accept this value. The message says which ones it accepts.</exception>
    public void Set(string text)
    {
        if (!CanBeSet) throw new FormatException($"{Name} can't be set.");
        var converter = TypeDescriptor.GetConverter(ValueType!);
        object? value = converter.IsValid(text) ? converter.ConvertFromInvariantString(text) : null;
        if (value == null || Range?.IsValid(value) == false)
        {
            string accepted = Bounds.Length > 0 ? Bounds : ValueType!.Name;
            throw new FormatException($"{Name} takes {accepted}, not '{text}'.");
        }
        // Exceptions of the property itself reach the caller unchanged.
        property!.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, binder: null, index: null, culture: null);
    }

    /// <summary>Runs the action.</summary>
    /// <returns>Ends when everything that the action started has ended.</returns>
    internal Task Call()
    {
        object? result = ((MethodInfo)member).Invoke(owner, BindingFlags.DoNotWrapExceptions, null, [], null);
        return result as Task ?? Task.CompletedTask;
    }
}
