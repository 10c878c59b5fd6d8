using System.Diagnostics;
using Wemble.Clan;

namespace Wemble.Stage;

/// <summary>Measures how long a team's chat takes to load and to appear when the player returns after 90 days.</summary>
static class TeamBench
{
    public const string Row = "team";

    public static object Measure(Options options)
    {
        Visit(options);  // doesn't count: the code is still being compiled
        return Visit(options);
    }

    static object Visit(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        ClanActs.Join(run);

        // After 90 days, the first request takes longest: the server works out what the other members have done meanwhile.
        run.Clock.Shift(TimeSpan.FromDays(90));
        double firstRequestMs = MeasureMs(() => run.Play(() => ClanController.Current.Chat.RefreshMessages()));
        ClanContainer.Current.Open();
        run.PlayUntil(() => MainContainer.PopupManager.Top is ClanGamePopup);
        run.Play(1);

        double builtMs = TapAndMeasure("tab-chat");  // builds the views of all messages
        run.Play(1);
        int bubbles = ClanController.Current.Models.Chat!.Count;
        double refreshedMs = TapAndMeasure("refresh");
        return new { firstRequestMs, bubbles, builtMs, refreshedMs };

        double TapAndMeasure(string button) => MeasureMs(() =>
        {
            new Hand(run).Tap(button);
            run.Step();
        });
    }

    static double MeasureMs(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Math.Round(Stopwatch.GetElapsedTime(start).TotalMilliseconds, 1);
    }
}
