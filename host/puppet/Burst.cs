using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// A handful of grains, thrown at each activation of its object. A grain's place is a formula of its age: nothing is kept or
/// worked out while nobody looks.
/// </summary>
public sealed class Burst : Drawable
{
    string name;
    BurstData? data;
    double thrownAt = double.NegativeInfinity;
    uint seed;

    public Burst(string name) => this.name = name;

    public string Name
    {
        get => name;
        set
        {
            name = value;
            data = null;
        }
    }

    BurstData Data => data ??= Run.Get<BurstLibrary>().Of(name);

    /// <summary>Seconds until the last grain is gone.</summary>
    public double Length => Data.Length;
    public bool IsOver => Now - thrownAt >= Length;

    /// <summary>It goes on while game time stands still.</summary>
    public bool IsUnscaled { get; init; }

    double Now => IsUnscaled ? Clock.Real : Clock.Time;

    protected override void Enabled() => Throw();

    /// <summary>Once more, with other chances.</summary>
    public void Throw()
    {
        thrownAt = Now;
        seed = (uint)(CreationNumber * 7919 + Clock.Frame);
    }

    protected internal override void Paint(Painter p)
    {
        if (IsOver) return;
        float age = (float)(Now - thrownAt);
        var pictures = Data.Pictures ??= [.. Data.Particles.Select(g => Run.Get<Pictures>().Of(g.Picture))];
        for (int kind = 0; kind < pictures.Length; kind++)
        {
            var grain = Data.Particles[kind];
            for (int i = 0; i < grain.Count; i++) Paint(p, grain, pictures[kind], i, age, new(seed + (uint)(kind * 1000 + i)));
        }
    }

    static void Paint(Painter p, BurstParticle grain, Picture picture, int number, float age, Chance chance)
    {
        float life = grain.Life.ValueFor(chance.Next()), time = age - grain.BirthSeconds * chance.Next();
        if (time < 0 || time >= life) return;
        // Spread evenly, each a little off: pure chance leaves holes.
        float way = (grain.Direction + ((number + chance.Next()) / grain.Count - .5f) * grain.Spread) * MathF.PI / 180;
        float glide = grain.Drag > 0 ? (1 - MathF.Exp(-grain.Drag * time)) / grain.Drag : time;
        float drop = grain.Drag > 0 ? grain.Gravity * (time - glide) / grain.Drag : grain.Gravity * time * time / 2;
        float far = grain.StartDistance.ValueFor(chance.Next()) + grain.Speed.ValueFor(chance.Next()) * glide;
        float size = grain.Scale.ValueFor(chance.Next()) * BurstParticle.ValueOnCurve(grain.Size, time / life);
        float alpha = BurstParticle.ValueOnCurve(grain.Alpha, time / life);
        float spin = grain.Spin.ValueFor(chance.Next()), flips = grain.Flips.ValueFor(chance.Next()), sways = grain.SwayWidth.ValueFor(chance.Next());
        float start = chance.Next(), tint = chance.Next();
        if (size <= 0 || alpha <= 0) return;

        bool turns = spin != 0 || flips != 0;
        float turn = ((turns ? start * 360 : 0) + spin * time) * MathF.PI / 180;
        float flat = flips == 0 ? 1 : MathF.Cos((flips * time / life + start) * 2 * MathF.PI);
        float sway = sways == 0 ? 0 : sways * MathF.Sin((time * .9f + start) * 2 * MathF.PI) * Math.Min(1, time * 3);
        var at = Matrix3x2.CreateTranslation(-picture.DrawnArea.MidX, -picture.DrawnArea.MidY) * Matrix3x2.CreateScale(size, size * flat)
            * Matrix3x2.CreateRotation(turn) * Matrix3x2.CreateTranslation(MathF.Sin(way) * far + sway, drop - MathF.Cos(way) * far);
        p.Picture(picture, at, new SKColor(grain.Tints[(int)(tint * grain.Tints.Length)]), alpha, grain.Glows);
    }

    /// <summary>The same row of chances for a grain in every frame.</summary>
    struct Chance(uint seed)
    {
        uint state = (seed + 1) * 2654435769;

        public float Next()
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            return (state >> 8) / (float)(1 << 24);
        }
    }
}
