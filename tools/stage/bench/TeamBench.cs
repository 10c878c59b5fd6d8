using System.Diagnostics;
using Wemble.Clan;

namespace Wemble.Stage;

/// <summary>Coming back to a team after 90 days: the server's catching up, and the frames that show its hundred bubbles.</summary>
static class TeamBench
{
    public const string Row = "team";

    public static object Measure(Options options)
    {
        Visit(options);  // it is still being compiled
        return Visit(options);
    }

    static object Visit(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        ClanActs.Join(run);
        run.Clock.Shift(TimeSpan.FromDays(90));
        double request = Milliseconds(() => run.Play(() => ClanController.Current.Chat.RefreshMessages()));
        ClanContainer.Current.Open();
        run.PlayUntil(() => MainContainer.PopupManager.Top is ClanGamePopup);
        run.Play(1);
        double Frame(string tapped) => Milliseconds(() =>
        {
            new Hand(run).Tap(tapped);
            run.Step();
            run.LayOutUnseen();
        });
        double built = Frame("tab-chat");
        run.Play(1);
        return new { firstRequestMs = request, bubbles = ClanController.Current.Models.Chat!.Count, builtMs = built, refreshedMs = Frame("refresh") };
    }

    static double Milliseconds(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Math.Round(Stopwatch.GetElapsedTime(start).TotalMilliseconds, 1);
    }
}
