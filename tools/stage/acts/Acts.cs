using System.Reflection;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Marks <c>static void Name(Run run)</c>, or <c>(Run run, Options options)</c>, as something that <c>stage act NAME</c> brings about.
/// It starts with a prepared game and no scene; <see cref="Acts"/> opens the map or a level.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ActAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>False: the pictures' moments count from the act's end, not from the opening of a dialog.</summary>
    public bool OpensDialog { get; init; } = true;

    /// <summary>The options that <c>stage screens</c> gives it, once for each entry; none: it is left out there.</summary>
    public string[] Samples { get; init; } = [""];
}

/// <summary>Marks <c>static void Name(Run run)</c> as what switches a feature on, with believable values, for <c>--events</c>.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class SwitchOnAttribute : Attribute;

/// <summary>Finds what the features' files in this folder offer, and sets the scene for them.</summary>
static class Acts
{
    public static IEnumerable<string> Names => Marked<ActAttribute>().Select(act => act.Mark.Name).Order(StringComparer.Ordinal);

    /// <summary>Each with the options of each of its samples.</summary>
    public static IEnumerable<string> Samples => Marked<ActAttribute>().SelectMany(act => act.Mark.Samples.Select(sample => $"{act.Mark.Name} {sample}".Trim()));

    /// <summary>Null: there is none of that name.</summary>
    public static ActAttribute? Play(string name, Run run, Options options)
    {
        var (method, mark) = Marked<ActAttribute>().FirstOrDefault(act => act.Mark.Name == name);
        if (method != null) Call(method, method.GetParameters().Length == 1 ? [run] : [run, options]);
        return mark;
    }

    public static void SwitchEventsOn(Run run)
    {
        foreach (var (method, _) in Marked<SwitchOnAttribute>()) Call(method, [run]);
    }

    public static void NamePlayer() => (TournamentPref.Username, TournamentPref.Avatar) = (TranslationUtil.IsPersian() ? "سارا" : "Sara", "28");

    /// <summary>The next such day, or today.</summary>
    public static void GoTo(Run run, DayOfWeek day) => run.Clock.Shift(TimeSpan.FromDays(TimeUtil.DaysBetween(run.Clock.Now.DayOfWeek, day)));

    /// <summary>The map, at rest and without a greeting, past the story's opening. <see cref="Meta.StoryRehearsal.StartAt"/> brings it further.</summary>
    public static void OpenMap(Run run)
    {
        Meta.StoryRehearsal.SkipTheOpening();
        Quiet.Season();
        Quiet.Fair();
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && Meta.MetaContainer.MetaGameController!.IsMapInitialized);
        run.Play(2);
        Foundation.MainContainer.MiniSeasonPassContainer.Progress.isIntroShown = true;
        Foundation.MainContainer.PopupManager.RemoveAllDialogs();
    }

    /// <summary>The level of <c>--level</c>, ready for the first move.</summary>
    public static void OpenLevel(Run run)
    {
        run.Scenes.Open(Level.LevelScene.Path);
        run.PlayUntil(() => Level.CoreContainer.LevelManager is { LoadingState.Any: false, Grid.IsSettled: true });
    }

    static void Call(MethodInfo method, object[] arguments) => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);

    static IEnumerable<(MethodInfo Method, T Mark)> Marked<T>() where T : Attribute =>
        from type in typeof(Acts).Assembly.GetTypes().OrderBy(type => type.Name, StringComparer.Ordinal)
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let mark = method.GetCustomAttribute<T>()
        where mark != null
        select (method, mark);
}
