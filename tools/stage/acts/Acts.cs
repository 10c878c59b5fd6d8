using System.Reflection;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Marks a method as an act: a situation of the game that <c>stage act NAME</c> shows. The method is <c>static void Name(Run run)</c> or
/// <c>static void Name(Run run, Options options)</c>. The game is prepared, but no scene is open yet: the method opens the map or a level
/// with the help of <see cref="Acts"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ActAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>
    /// Whether the act ends with a dialog that opens. The times of the pictures then count from its opening, otherwise from the act's end.
    /// </summary>
    public bool OpensDialog { get; init; } = true;

    /// <summary>The options with which <c>stage screens</c> plays the act, once for each entry. Without entries it skips the act.</summary>
    public string[] Samples { get; init; } = [""];
}

/// <summary>
/// Marks a method <c>static void Name(Run run)</c> that switches a feature on, with believable values. <c>--events</c> calls all of them.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class SwitchOnAttribute : Attribute;

/// <summary>
/// Finds and plays the acts, which are marked methods in this folder. Also has what many acts need, such as opening the map.
/// </summary>
static class Acts
{
    public static IEnumerable<string> Names =>
        MethodsWith<ActAttribute>().Select(act => act.Attribute.Name).Order(StringComparer.Ordinal);

    /// <summary>The name of each act with each of its sample options, for example "claw --stage 2".</summary>
    public static IEnumerable<string> Samples =>
        from act in MethodsWith<ActAttribute>()
        from options in act.Attribute.Samples
        select $"{act.Attribute.Name} {options}".Trim();

    /// <returns>The act's attribute, or null if no act has this name.</returns>
    public static ActAttribute? Play(string name, Run run, Options options)
    {
        var (method, attribute) = MethodsWith<ActAttribute>().FirstOrDefault(act => act.Attribute.Name == name);
        if (method == null) return null;
        bool takesOptions = method.GetParameters().Length > 1;
        Call(method, takesOptions ? [run, options] : [run]);
        return attribute;
    }

    public static void SwitchEventsOn(Run run)
    {
        foreach (var (method, _) in MethodsWith<SwitchOnAttribute>()) Call(method, [run]);
    }

    /// <summary>Gives the player a name and a portrait, so that no dialog asks for them.</summary>
    public static void NamePlayer()
    {
        TournamentPref.Username = TranslationUtil.IsPersian() ? "سارا" : "Sara";
        TournamentPref.Avatar = "28";
    }

    /// <summary>Moves the clock forward to this day of the week. Does nothing if it is today.</summary>
    public static void GoTo(Run run, DayOfWeek day)
    {
        int days = TimeUtil.DaysBetween(run.Clock.Now.DayOfWeek, day);
        run.Clock.Shift(TimeSpan.FromDays(days));
    }

    /// <summary>
    /// Opens the map, and closes the greetings that appear in its first two seconds. To begin later in the story, call
    /// <see cref="Meta.StoryRehearsal.StartAt"/> first.
    /// </summary>
    public static void OpenMap(Run run)
    {
        Meta.StoryRehearsal.SkipTheOpening();  // only for a new player: does nothing later in the story
        Quiet.StopSeason();
        Quiet.StopNewFairs();
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && Meta.MetaContainer.MetaGameController!.IsMapInitialized);
        run.Play(2);
        Foundation.MainContainer.MiniSeasonPassContainer.Progress.isIntroShown = true;  // or this pass would greet the player again
        Foundation.MainContainer.PopupManager.RemoveAllDialogs();
    }

    /// <summary>Opens the player's present level (<c>--level</c> sets it) and waits until the player can make the first move.</summary>
    public static void OpenLevel(Run run)
    {
        run.Scenes.Open(Level.LevelScene.Path);
        run.PlayUntil(() => Level.CoreContainer.LevelManager is { LoadingState.Any: false, Grid.IsSettled: true });
    }

    static void Call(MethodInfo method, object[] arguments) =>
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);

    static IEnumerable<(MethodInfo Method, T Attribute)> MethodsWith<T>() where T : Attribute =>
        from type in typeof(Acts).Assembly.GetTypes().OrderBy(type => type.Name, StringComparer.Ordinal)
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let attribute = method.GetCustomAttribute<T>()
        where attribute != null
        select (method, attribute);
}
