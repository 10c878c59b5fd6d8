namespace Wemble.AdsAnalytics;

/// <summary>
/// A short animated film, which advertises a shop of the game's town. The stand-ins of the ad networks show these films as their adverts.
/// They are described in content/films/films.txt, which the content builder converts to data/films.
/// </summary>
/// <param name="Shop">The translation term of the shop's name.</param>
/// <param name="Slogan">The translation term of the shop's slogan.</param>
/// <param name="Length">In seconds.</param>
/// <param name="Cues">Everything that happens in the film, with its time.</param>
sealed record Film(string Name, string Shop, string Slogan, double Length, FilmCue[] Cues)
{
    /// <summary>The cue that shows the card with the shop's name at the end of the film.</summary>
    public FilmCue Card => Cues.First(cue => cue.Do == FilmDeed.Card);
}

/// <summary>What a cue does. Actor and Prop put a person or a thing on the stage, and the others change what is there.</summary>
enum FilmDeed { Actor, Prop, Play, Look, Move, Grow, Turn, Burst, Sound, Camera, Say, Card }

/// <summary>One thing that happens in a film.</summary>
/// <param name="At">When it begins, in seconds from the start of the film.</param>
/// <param name="Who">The name of the actor or prop that does it.</param>
/// <param name="What">The name of the puppet, picture, particle burst, sound or translation term that is used.</param>
/// <param name="Plays">The puppet animation that the actor plays.</param>
/// <param name="For">How long it takes, in seconds.</param>
/// <param name="Hop">How high the actor jumps while moving.</param>
/// <param name="IsLoud">Whether the words are shown in large red letters.</param>
sealed record FilmCue(FilmDeed Do, double At, string Who = "", string What = "", string? Plays = null, float X = 0,
    float Y = 0, float Size = 1,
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
