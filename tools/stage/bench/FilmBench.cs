using Wemble.AdsAnalytics;
using Wemble.Desktop;

namespace Wemble.Stage;

/// <summary>Plays films, the stand-ins of rewarded videos, and measures whether they leak memory.</summary>
static class FilmBench
{
    /// <summary>After this number of films, the memory is measured for the first time.</summary>
    const int FilmsBeforeFirstMeasurement = 3;

    const double SecondsPerStep = .25;

    /// <summary>After this time, the pictures of a film are out of memory.</summary>
    const double SecondsAfterFilm = 8;

    public static void StartFilm(Run run)
    {
        AdHandler.Initialize();
        AdHandler.RequestAndShowVideoAd(VideoAdType.Tv);
        run.PlayUntil(() => run.Get<FilmPlayer>().Running != null);
    }

    /// <summary>Measures the memory after the first films and after all of them. If it has grown, the films leak memory.</summary>
    public static Dictionary<string, double> MeasureMemory(Run run, GlCanvas canvas, int films)
    {
        var figures = new Dictionary<string, double>();
        for (int film = 1; film <= films; film++)
        {
            StartFilm(run);
            while (run.Get<FilmPlayer>().Running != null) Step();
            for (double time = 0; time < SecondsAfterFilm; time += SecondsPerStep) Step();
            if (film != FilmsBeforeFirstMeasurement && film != films) continue;
            GC.Collect();
            figures[$"MB after {film} films"] = Environment.WorkingSet >> 20;  // bytes to megabytes
        }
        return figures;

        void Step()
        {
            run.Step(SecondsPerStep);
            canvas.Finish();
        }
    }
}
