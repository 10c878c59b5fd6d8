using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Makes one step and take of a sound.</summary>
sealed class SoundMaker(Recipe recipe, int step, int take)
{
    Chance chance = new(Chance.Seed($"{recipe.Name}.{step}.{take}"));
    readonly List<(float[] Sound, double At, double Gain, double Pan)> notes = [];
    int seed = Chance.Seed($"{recipe.Name}/{take}");

    /// <param name="bent">Decibels taken from its highest peak.</param>
    public StereoBuffer Make(out double bent)
    {
        var sheet = MakeRaw();
        bent = Leveller.Bring(sheet, recipe.Loud + recipe.Swell * step, Loudness.OfLoudestMoment);
        sheet.CutSilence();
        return sheet;
    }

    /// <summary>All layers in their room, not yet levelled.</summary>
    public StereoBuffer MakeRaw()
    {
        foreach (var layer in recipe.Layers) Play(layer);
        var sheet = new StereoBuffer(notes.Max(n => Frame(n.At) + n.Sound.Length));
        foreach (var (sound, at, gain, pan) in notes) sheet.Lay(sound, Frame(at), gain, pan);
        return recipe.Room > 0 ? InRoom(sheet) : sheet;
    }

    static int Frame(double seconds) => (int)Math.Round(seconds * Mixer.Rate);

    void Play(Layer layer)
    {
        // Takes differ by as little as two strokes of one hand do.
        double takeGain = take == 0 ? 0 : .8 * chance.Next(), takeCents = layer.Loose * chance.Next();
        int times = layer.Times + (int)(layer.Grows * step);
        for (int i = 0; i < times; i++)
        {
            double uneven = layer.Scatter * layer.Every * chance.Next();
            double at = Math.Max(0, layer.At + i * layer.Every + (i == 0 ? 0 : uneven));
            double gain = layer.Gain + i * layer.Fade + takeGain - Math.Abs(chance.Next()) * layer.Scatter * 5;
            double steps = i * layer.Step + Math.Round(layer.Spread / 2 * chance.Next()) + (layer.Rises ? step : 0) + layer.Sings[take % layer.Sings.Length];
            double pan = layer.Wide == 0 ? layer.Pan : Math.Clamp(layer.Pan + layer.Wide * chance.Next(), -1, 1);
            notes.Add((layer.Voice.Play(Moved(layer.Note, steps, takeCents)), at, Loudness.ToFactor(gain), pan));
        }
    }

    Note Moved(Note note, double steps, double cents)
    {
        double factor = recipe.Scale!.Move(note.Hertz, steps) / note.Hertz * Math.Pow(2, cents / 1200);
        return note with { Hertz = note.Hertz * factor, To = note.To * factor, Seed = seed++ };
    }

    StereoBuffer InRoom(StereoBuffer dry)
    {
        var room = new Room(recipe.Room);
        var all = new StereoBuffer(dry.Frames + Frame(room.Seconds * .8));
        all.Lay(dry);
        room.Answer(all.Copy(), all, gain: .12 + .5 * recipe.Room);
        return all;
    }
}
