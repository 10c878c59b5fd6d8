using System.ComponentModel;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Wemble.DevTools;

/// <summary>All that the rooms have plugged in for developers: one list for the panel, the stage and the tests.</summary>
public sealed partial class DebugOptionSet(Run run)
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    public IReadOnlyList<DebugOption> All { get; } = [.. run.Get<DebugSockets>().Options.InOrder.SelectMany(OptionsOf).OrderBy(option => option.Group, StringComparer.OrdinalIgnoreCase)];

    static IEnumerable<DebugOption> OptionsOf(object owner)
    {
        var type = owner.GetType();
        string group = type.GetCustomAttribute<CategoryAttribute>()?.Category ?? type.Name.Replace("Options", "");
        return type.GetProperties(Own).Concat<MemberInfo>(type.GetMethods(Own).Where(method => !method.IsSpecialName && method.GetParameters().Length == 0))
            .Select(member => new DebugOption(owner, member, group));
    }

    /// <summary>Those that its line names.</summary>
    public IEnumerable<DebugOption> ValuesOf(DebugOption action) =>
        Words().Matches(action.About.Description).SelectMany(word => All.Where(option => option.Owner == action.Owner && option.Kind != null && option.Name == word.Value)).Distinct();

    /// <param name="name">Alone, or as <c>Group.Name</c> where several bear it; the group without its blanks.</param>
    /// <exception cref="FormatException">Names those that are near.</exception>
    public DebugOption Find(string name)
    {
        var found = All.Where(option => option.Name == name || FullName(option) == name).ToList();
        if (found is [var one]) return one;
        var near = found.Count > 0 ? found : All.OrderByDescending(option => Likeness(option.Name, name)).Take(5);
        throw new FormatException($"{(found.Count > 0 ? "Several options are" : "No option is")} called '{name}'. There are: {string.Join(", ", near.Select(FullName))}.");
    }

    public static string FullName(DebugOption option) => $"{option.Group.Replace(" ", "")}.{option.Name}";

    /// <summary>How many pairs of letters they share.</summary>
    static int Likeness(string name, string wanted) =>
        Enumerable.Range(0, Math.Max(0, wanted.Length - 1)).Count(i => name.Contains(wanted.Substring(i, 2), StringComparison.OrdinalIgnoreCase));

    /// <summary>The console says how it went; an error ends nothing else.</summary>
    public async Task<bool> Do(DebugOption action)
    {
        if (action.WhyNot is { } why) return Tell($"{action.Name}: {why}", false);
        try
        {
            await action.Call();
            run.Get<Prefs>().Save();
            return Tell($"{action.Name}: done", true);
        }
        catch (Exception e) { return Tell($"error in {action.Name}: {e.Message}", false); }
    }

    bool Tell(string line, bool isDone)
    {
        run.Note(line);
        return isDone;
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Words();
}
