using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads the films: short scenes that the game shows in place of real video adverts. The head of <c>films/films.txt</c> explains how they
/// are written. This step must run before the steps for bursts and sounds, because they check that everything exists that the films need.
/// </summary>
sealed class FilmStep : IBuildStep
{
    const string File = "films/films.txt", TextsFile = "texts/features/adverts.json";

    public void Build(BuildContext context)
    {
        if (!context.Has(File)) return;
        var art = new ArtIndex(context);
        var terms = Term.ReadAll(context.Read(TextsFile)).Select(term => term.Key).ToHashSet();
        var films = Line.Read(File, context.Read(File), context).Select(line => new FilmReader(context, art, terms, line).Read());
        context.Write("data/films.json", JsonSerializer.SerializeToUtf8Bytes(new JsonArray([.. films])));
    }

    /// <param name="terms">The keys of all texts that a film may show.</param>
    /// <param name="film">The line with the film's name. The lines below it are its cues: what happens, one after the other.</param>
    sealed class FilmReader(BuildContext context, ArtIndex art, HashSet<string> terms, Line film)
    {
        readonly Line film = film;
        readonly string filmName = film.Word(1);

        /// <summary>The actors and props of the film. The value is the actor's puppet, or null for a prop.</summary>
        readonly Dictionary<string, string?> cast = [];

        /// <summary>The line that is being read. Mistakes are reported there.</summary>
        Line line = film;

        /// <summary>Reads a film: a short scene that the game shows in place of a real video advert.</summary>
        public JsonObject Read()
        {
            // The backgrounds of the film, and of the card at its end.
            CheckName("picture", $"film-set-{filmName}", art.Pictures);
            CheckName("picture", $"film-card-{filmName}", art.Pictures);

            var result = new JsonObject
            {
                ["Name"] = filmName,
                ["Shop"] = TermOf("Shop"),
                ["Slogan"] = TermOf("Slogan"),
                ["Length"] = film.NumberOption("length", context, otherwise: 10, min: 1, max: 60),
            };
            film.RejectUnknownOptions(context);
            result["Cues"] = new JsonArray([.. film.Children.Select(ReadCue)]);
            // The card shows the name of the shop at the end of the film.
            if (film.Children.Count(child => child.Word(0) == "card") != 1)
                film.AddMistake(context, "a film ends with one card: write 'card SECONDS PUPPET ANIMATION'");
            return result;
        }

        /// <summary>
        /// Reads a line such as <c>at 2.7 move barbari 640,745 for=.35</c>. Without <c>at SECONDS</c>, the cue happens at the start of the
        /// film.
        /// </summary>
        JsonObject ReadCue(Line cueLine)
        {
            line = cueLine;  // the methods that are called below read the line from this field
            bool hasTime = line.Word(0) == "at";
            // Empty words are added at the end, so that the methods below needn't check how many words the line has.
            string[] words = [.. line.Words.Skip(hasTime ? 2 : 0), "", "", "", ""];
            var cue = new JsonObject { ["Do"] = words[0], ["At"] = hasTime ? ReadNumber(line.Word(1)) : 0 };
            ReadAction(cue, words);

            // These options are allowed for every cue.
            foreach (string property in (string[])["Size", "For", "Hop", "Zoom"])
            {
                string? value = line.Option(property.ToLowerInvariant());
                if (value != null) cue[property] = ReadNumber(value);
            }
            string? ease = line.Option("ease");
            if (ease != null) cue["Ease"] = CheckName("ease", ease, ["line", "in", "out", "back"]);
            if (line.Option("looks") == "left") cue["LooksLeft"] = true;
            if (line.Option("loud") == "yes") cue["IsLoud"] = true;
            line.RejectUnknownOptions(context);
            return cue;
        }

        void ReadAction(JsonObject cue, string[] words)
        {
            string action = words[0];
            if (action is "play" or "look" or "move" or "grow" or "turn" or "say")
                cue["Who"] = CheckName("actor or prop", words[1], cast.Keys);
            switch (action)
            {
                case "actor" or "prop": ReadEntrance(cue, words); break;
                case "play": cue["Plays"] = CheckAnimation(cast.GetValueOrDefault(words[1]), words[2]); break;
                case "look": cue["LooksLeft"] = CheckName("side", words[2], ["left", "right"]) == "left"; break;
                case "move": ReadPlace(cue, words[2]); break;
                case "grow": cue["Size"] = ReadNumber(words[2]); break;
                case "turn": cue["Degrees"] = ReadNumber(words[2]); break;
                case "camera": ReadPlace(cue, words[1]); break;
                case "sound": cue["What"] = CheckEffectLater(MarkKind.Sound, words[1]); break;
                case "burst":
                    ReadPlace(cue, words[2]);
                    cue["What"] = CheckEffectLater(MarkKind.Burst, words[1]);
                    break;
                case "say": ReadSpeech(cue, words); break;
                case "card": ReadCard(cue, words); break;
                default: line.AddMistake(context, $"'{action}' is nothing that a film does: see the head of this file"); break;
            }
        }

        /// <summary>Reads <c>actor PUPPET X,Y</c> or <c>prop PICTURE X,Y</c>. With <c>as=</c> it gets another name for this film.</summary>
        void ReadEntrance(JsonObject cue, string[] words)
        {
            bool isActor = words[0] == "actor";
            string nameInFilm = line.Option("as") ?? words[1];
            cast[nameInFilm] = isActor ? words[1] : null;  // the actor's puppet, which has the animations that the actor can play
            ReadPlace(cue, words[2]);
            cue["Who"] = nameInFilm;
            cue["What"] = isActor ? CheckName("puppet", words[1], art.Puppets) : CheckName("picture", words[1], art.Pictures);
            if (isActor) cue["Plays"] = CheckAnimation(words[1], line.Option("plays") ?? "idle");
        }

        /// <summary>Reads <c>say WHO TERM X,Y</c>. Actors also move while they talk.</summary>
        void ReadSpeech(JsonObject cue, string[] words)
        {
            ReadPlace(cue, words[3]);
            cue["What"] = TermOf(words[2]);
            string? puppet = cast.GetValueOrDefault(words[1]);
            if (puppet != null) cue["Plays"] = CheckAnimation(puppet, line.Option("plays") ?? "talk");
        }

        /// <summary>Reads <c>card SECONDS PUPPET ANIMATION</c>: the last picture of the film, with the name of the shop.</summary>
        void ReadCard(JsonObject cue, string[] words)
        {
            cue["At"] = ReadNumber(words[1]);
            cue["Who"] = CheckName("puppet", words[2], art.Puppets);
            cue["Plays"] = CheckAnimation(words[2], words[3]);
            cue["What"] = CheckName("picture", line.Option("ribbon") ?? "ribbon", art.Pictures);
        }

        void ReadPlace(JsonObject cue, string place)
        {
            string[] parts = place.Split(',');
            cue["X"] = ReadNumber(parts[0]);
            cue["Y"] = ReadNumber(parts.ElementAtOrDefault(1) ?? "");
        }

        double ReadNumber(string word) => line.ParseNumber(word, context);

        string CheckAnimation(string? puppet, string animation)
        {
            var knownNames = art.AnimationsOf(puppet ?? "")?.Select(known => known.Name) ?? [];
            return CheckName("animation", animation, knownNames);
        }

        /// <summary>Returns the key of one of the film's texts: <c>Film/Bakery/Slogan</c>, for example.</summary>
        string TermOf(string word)
        {
            string nameInTerms = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(filmName);
            return CheckName("term", $"Film/{nameInTerms}/{word}", terms);
        }

        /// <summary>Returns the same name. Whether there is a sound or a burst of this name is checked later.</summary>
        string CheckEffectLater(MarkKind kind, string name)
        {
            context.Shared<EffectRequests>().Add(kind, name, line);
            return name;
        }

        /// <summary>Returns the same word. If it isn't a known name, that is reported as a mistake.</summary>
        string CheckName(string kind, string word, IEnumerable<string> known)
        {
            line.CheckName(context, kind, word, known);
            return word;
        }
    }
}
