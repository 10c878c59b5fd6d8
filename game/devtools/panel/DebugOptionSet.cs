using System.ComponentModel;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Wemble.DevTools;

/// <summary>All options for developers. The panel, the stage and the tests find and run them here.</summary>
public sealed partial class DebugOptionSet(Run run)
{
    const BindingFlags OwnPublicMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    public IReadOnlyList<DebugOption> All { get; } =
    [
        .. run.Get<DebugSockets>().Options.InOrder.SelectMany(OptionsOf)
            .OrderBy(option => option.Group, StringComparer.OrdinalIgnoreCase),
    ];

    /// <summary>The public properties of an object, and those of its methods that take no parameters.</summary>
    static IEnumerable<DebugOption> OptionsOf(object owner)
    {
        var type = owner.GetType();
        string group = type.GetCustomAttribute<CategoryAttribute>()?.Category ?? type.Name.Replace("Options", "");
        var properties = type.GetProperties(OwnPublicMembers);
        var methods = type.GetMethods(OwnPublicMembers).Where(method => !method.IsSpecialName && method.GetParameters().Length == 0);
        return properties.Concat<MemberInfo>(methods).Select(member => new DebugOption(owner, member, group));
    }

    /// <summary>The values that an action uses: those of the same object whose names appear in the action's description.</summary>
    public IEnumerable<DebugOption> ValuesOf(DebugOption action)
    {
        var values = All.Where(option => option.Owner == action.Owner && !option.IsAction);
        return Words().Matches(action.About.Description).SelectMany(word => values.Where(option => option.Name == word.Value)).Distinct();
    }

    /// <param name="name">
    /// The option's name. If several options have the same name, write <c>Group.Name</c>, without the group's blanks.
    /// </param>
    /// <exception cref="FormatException">No option has this name, or several have. The message lists similar names.</exception>
    public DebugOption Find(string name)
    {
        var found = All.Where(option => option.Name == name || FullName(option) == name).ToList();
        if (found.Count == 1) return found[0];
        var suggestions = found.Count > 0 ? found : All.OrderByDescending(option => Likeness(option.Name, name)).Take(5);
        string problem = found.Count > 0 ? "Several options are" : "No option is";
        throw new FormatException($"{problem} called '{name}'. There are: {string.Join(", ", suggestions.Select(FullName))}.");
    }

    public static string FullName(DebugOption option) => $"{option.Group.Replace(" ", "")}.{option.Name}";

    /// <summary>How similar two names are: the number of neighbouring letter pairs that appear in both.</summary>
    static int Likeness(string name, string wanted)
    {
        int count = 0;
        for (int i = 0; i < wanted.Length - 1; i++)
            if (name.Contains(wanted.Substring(i, 2), StringComparison.OrdinalIgnoreCase)) count++;
        return count;
    }

    /// <summary>Runs an action, and writes to the console whether it succeeded. Never throws.</summary>
    /// <returns>Whether the action succeeded.</returns>
    public async Task<bool> RunAction(DebugOption action)
    {
        string? reason = action.UnavailableReason;
        if (reason != null)
        {
            run.Note($"{action.Name}: {reason}");
            return false;
        }
        try
        {
            await action.Call();
            run.Get<Prefs>().Save();
            run.Note($"{action.Name}: done");
            return true;
        }
        catch (Exception e)
        {
            run.Note($"error in {action.Name}: {e.Message}");
            return false;
        }
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Words();
}
