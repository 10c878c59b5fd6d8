using System.Diagnostics;
using Wemble.Clan;

namespace Wemble.Stage;

/// <summary>
/// Measures the return to a team after 90 days: the first request, for which the server works out what has happened meanwhile, and the
/// frames that build the hundred messages of the chat.
/// </summary>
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
        double request = Milliseconds(() => run.Play(() => ClanController.Current.Chat.RefreshMessages()));
        ClanContainer.Current.Open();
        run.PlayUntil(() => MainContainer.PopupManager.Top is ClanGamePopup);
        run.Play(1);
        double TapAndMeasure(string button) => Milliseconds(() =>
        {
            new Hand(run).Tap(button);
            run.Step();
            run.EnsureLayout();
        });
        double built = TapAndMeasure("tab-chat");
        run.Play(1);
        int bubbles = ClanController.Current.Models.Chat!.Count;
        double refreshed = TapAndMeasure("refresh");
        return new { firstRequestMs = request, bubbles, builtMs = built, refreshedMs = refreshed };
    }

    static double Milliseconds(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Math.Round(Stopwatch.GetElapsedTime(start).TotalMilliseconds, 1);
    }
}
