using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Checks every name in the stand-in films, and writes each line as a cue. It comes before the steps that know bursts and sounds.</summary>
sealed class FilmStep : IBuildStep
{
    const string File = "films/films.txt", Texts = "texts/features/adverts.json";

    public void Build(BuildContext context)
    {
        if (!context.Has(File)) return;
        var shelf = new PictureShelf(context);
        var terms = Term.ReadAll(context.Read(Texts)).Select(term => term.Key).ToHashSet();
        var films = Line.Read(File, context.Read(File), context).Select(line => new Reader(context, shelf, terms, line).Read());
        context.Write("data/films.json", JsonSerializer.SerializeToUtf8Bytes(new JsonArray([.. films])));
    }

    sealed class Reader(BuildContext context, PictureShelf shelf, HashSet<string> terms, Line head)
    {
        /// <summary>By their names in the film: the puppet, or null for a prop.</summary>
        readonly Dictionary<string, string?> cast = [];
        readonly Line film = head;
        readonly string name = head.Word(1);
        Line line = head;

        public JsonObject Read()
        {
            Known("picture", $"film-set-{name}", shelf.Pictures);
            Known("picture", $"film-card-{name}", shelf.Pictures);
            var read = new JsonObject { ["Name"] = name, ["Shop"] = TermOf("Shop"), ["Slogan"] = TermOf("Slogan"), ["Length"] = film.NumberOption("length", 10, context, 1, 60) };
            film.RejectUnknownOptions(context);
            read["Cues"] = new JsonArray([.. film.Children.Select(Cue)]);
            if (film.Children.Count(below => below.Word(0) == "card") != 1) film.AddMistake(context, "a film ends with one card: write 'card SECONDS PUPPET ANIMATION'");
            return read;
        }

        JsonObject Cue(Line next)
        {
            line = next;
            bool isTimed = line.Word(0) == "at";
            string[] words = [.. line.Words.Skip(isTimed ? 2 : 0), "", "", "", ""];
            var cue = new JsonObject { ["Do"] = words[0], ["At"] = isTimed ? Number(line.Word(1)) : 0 };
            Fill(cue, words);
            foreach (string pair in (string[])["Size", "For", "Hop", "Zoom"])
                if (line.Option(pair.ToLowerInvariant()) is { } value) cue[pair] = Number(value);
            if (line.Option("ease") is { } ease) cue["Ease"] = Known("ease", ease, ["line", "in", "out", "back"]);
            if (line.Option("looks") == "left") cue["LooksLeft"] = true;
            if (line.Option("loud") == "yes") cue["IsLoud"] = true;
            line.RejectUnknownOptions(context);
            return cue;
        }

        void Fill(JsonObject cue, string[] words)
        {
            if (words[0] is "play" or "look" or "move" or "grow" or "turn" or "say") cue["Who"] = Known("actor or prop", words[1], cast.Keys);
            switch (words[0])
            {
                case "actor" or "prop": Enter(cue, words); break;
                case "play": cue["Plays"] = Animation(cast.GetValueOrDefault(words[1]), words[2]); break;
                case "look": cue["LooksLeft"] = Known("side", words[2], ["left", "right"]) == "left"; break;
                case "move": Place(cue, words[2]); break;
                case "grow": cue["Size"] = Number(words[2]); break;
                case "turn": cue["Degrees"] = Number(words[2]); break;
                case "camera": Place(cue, words[1]); break;
                case "sound": cue["What"] = Wanted(MarkKind.Sound, words[1]); break;
                case "burst": Place(cue, words[2])["What"] = Wanted(MarkKind.Burst, words[1]); break;
                case "say": Say(cue, words); break;
                case "card": Card(cue, words); break;
                default: line.AddMistake(context, $"'{words[0]}' is nothing that a film does: see the head of this file"); break;
            }
        }

        void Enter(JsonObject cue, string[] words)
        {
            bool isActor = words[0] == "actor";
            string who = line.Option("as") ?? words[1];
            cast[who] = isActor ? words[1] : null;
            Place(cue, words[2])["Who"] = who;
            cue["What"] = isActor ? Known("puppet", words[1], shelf.Puppets) : Known("picture", words[1], shelf.Pictures);
            if (isActor) cue["Plays"] = Animation(words[1], line.Option("plays") ?? "idle");
        }

        void Say(JsonObject cue, string[] words)
        {
            Place(cue, words[3])["What"] = TermOf(words[2]);
            if (cast.GetValueOrDefault(words[1]) is { } puppet) cue["Plays"] = Animation(puppet, line.Option("plays") ?? "talk");
        }

        void Card(JsonObject cue, string[] words)
        {
            cue["At"] = Number(words[1]);
            cue["Who"] = Known("puppet", words[2], shelf.Puppets);
            cue["Plays"] = Animation(words[2], words[3]);
            cue["What"] = Known("picture", line.Option("ribbon") ?? "ribbon", shelf.Pictures);
        }

        JsonObject Place(JsonObject cue, string place)
        {
            string[] parts = place.Split(',');
            (cue["X"], cue["Y"]) = (Number(parts[0]), Number(parts.ElementAtOrDefault(1) ?? ""));
            return cue;
        }

        string Animation(string? puppet, string animation) => Known("animation", animation, shelf.AnimationsOf(puppet ?? "")?.Select(known => known.Name) ?? []);

        string TermOf(string word) => Known("term", $"Film/{CultureInfo.InvariantCulture.TextInfo.ToTitleCase(name)}/{word}", terms);

        string Wanted(MarkKind kind, string thing)
        {
            context.Shared<WantedThings>().Add(kind, thing, line);
            return thing;
        }

        string Known(string kind, string word, IEnumerable<string> known)
        {
            line.CheckName(context, kind, word, known);
            return word;
        }

        double Number(string word) => line.ParseNumber(word, context);
    }
}
