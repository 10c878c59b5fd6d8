using Wemble.AdsAnalytics;
using Wemble.Desktop;

namespace Wemble.Stage;

/// <summary>Films over the town.</summary>
static class FilmBench
{
    const int Few = 3;
    const double Stride = .25, Rest = 8;

    public static void Begin(Run run)
    {
        AdHandler.Initialize();
        AdHandler.RequestAndShowVideoAd(VideoAdType.Tv);
        run.PlayUntil(() => run.Get<FilmPlayer>().Running != null);
    }

    /// <summary>After a few films and after many, each time once their pictures have had time to go.</summary>
    public static Dictionary<string, double> Memory(Run run, GlCanvas canvas, int films)
    {
        var figures = new Dictionary<string, double>();
        for (int film = 1; film <= films; film++)
        {
            Begin(run);
            while (run.Get<FilmPlayer>().Running != null) Step();
            for (double time = 0; time < Rest; time += Stride) Step();
            if (film != Few && film != films) continue;
            GC.Collect();
            figures[$"MB after {film} films"] = Environment.WorkingSet >> 20;
        }
        return figures;

        void Step()
        {
            run.Step(Stride);
            canvas.Finish();
        }
    }
}
