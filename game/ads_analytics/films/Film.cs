namespace Wemble.AdsAnalytics;

/// <summary>One of content/films/films.txt, as the content builder has written it.</summary>
/// <param name="Shop">A term, as the slogan is.</param>
sealed record Film(string Name, string Shop, string Slogan, double Length, FilmCue[] Cues)
{
    public FilmCue Card => Cues.First(cue => cue.Do == FilmDeed.Card);
}

enum FilmDeed { Actor, Prop, Play, Look, Move, Grow, Turn, Burst, Sound, Camera, Say, Card }

/// <param name="What">The name of a puppet, picture, burst, sound or term.</param>
sealed record FilmCue(FilmDeed Do, double At, string Who = "", string What = "", string? Plays = null, float X = 0, float Y = 0, float Size = 1,
    double For = 0, float Hop = 0, float Zoom = 1, float Degrees = 0, string? Ease = null, bool LooksLeft = false, bool IsLoud = false)
{
    public Ease Easing => Ease switch
    {
        "line" => Host.Ease.Linear,
        "in" => Host.Ease.InQuad,
        "out" => Host.Ease.OutQuad,
        "back" => Host.Ease.OutBack,
        _ => Hop > 0 ? Host.Ease.Linear : Host.Ease.InOutSine,
    };
}
