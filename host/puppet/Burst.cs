using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// A burst of particles, such as sparks or petals. It starts each time its object is activated. The place of each particle is calculated
/// from the time since the start, so nothing needs to be stored, or calculated in frames that aren't drawn.
/// </summary>
public sealed class Burst : Drawable
{
    string name;
    BurstData? data;
    double startTime = double.NegativeInfinity;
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

    /// <summary>Seconds until the last particle has disappeared.</summary>
    public double Length => Data.Length;
    public bool IsOver => Now - startTime >= Length;

    /// <summary>Whether it goes on while the game is paused.</summary>
    public bool FollowsRealTime { get; init; }

    double Now => FollowsRealTime ? Clock.Real : Clock.Time;

    protected override void Enabled() => Restart();

    /// <summary>Starts the burst again. The particles fly differently each time.</summary>
    public void Restart()
    {
        startTime = Now;
        seed = (uint)(CreationNumber * 7919 + Clock.Frame);  // bursts that start in the same frame differ too
    }

    protected internal override void Paint(Painter p)
    {
        if (IsOver) return;
        float burstAge = (float)(Now - startTime);
        var pictures = Data.Pictures ??= [.. Data.Kinds.Select(kind => Run.Get<Pictures>().Of(kind.Picture))];
        for (int k = 0; k < pictures.Length; k++)
        {
            var kind = Data.Kinds[k];
            for (int i = 0; i < kind.Count; i++)
            {
                var random = new ParticleRandom(seed + (uint)(k * 1000 + i));  // each particle has its own seed
                PaintParticle(p, kind, pictures[k], i, burstAge, random);
            }
        }
    }

    /// <param name="number">The particle's number among those of its kind.</param>
    static void PaintParticle(Painter p, ParticleKind kind, Picture picture, int number, float burstAge, ParticleRandom random)
    {
        // Every random number must be drawn in each frame and in the same order, because the particle would jump otherwise.
        float lifetime = kind.Life.ValueFor(random.Next());
        float age = burstAge - kind.BirthSeconds * random.Next();
        if (age < 0 || age >= lifetime) return;

        // The directions are spread evenly, and each is changed a little. Random directions would leave gaps.
        float direction = (kind.Direction + ((number + random.Next()) / kind.Count - .5f) * kind.Spread) * MathF.PI / 180;

        // The drag of the air slows down both the flight and the fall. Without drag, the particle would fly as far in the flightTime.
        float flightTime = kind.Drag > 0 ? (1 - MathF.Exp(-kind.Drag * age)) / kind.Drag : age;
        float drop = kind.Drag > 0 ? kind.Gravity * (age - flightTime) / kind.Drag : kind.Gravity * age * age / 2;
        float distance = kind.StartDistance.ValueFor(random.Next()) + kind.Speed.ValueFor(random.Next()) * flightTime;
        float size = kind.Scale.ValueFor(random.Next()) * ParticleKind.ValueOnCurve(kind.SizeCurve, age / lifetime);
        float alpha = ParticleKind.ValueOnCurve(kind.AlphaCurve, age / lifetime);
        float spin = kind.Spin.ValueFor(random.Next());
        float flips = kind.Flips.ValueFor(random.Next());
        float swayWidth = kind.SwayWidth.ValueFor(random.Next());
        float phase = random.Next();
        float tint = random.Next();
        if (size <= 0 || alpha <= 0) return;

        // A particle that never turns stays upright. Others start at a random angle.
        float startAngle = spin != 0 || flips != 0 ? phase * 360 : 0;
        float angle = (startAngle + spin * age) * MathF.PI / 180;
        // A flip looks like a turning leaf: its height shrinks to nothing and grows again.
        float flipScale = flips == 0 ? 1 : MathF.Cos((flips * age / lifetime + phase) * 2 * MathF.PI);
        // It swings to both sides a little less than once a second, and begins gently.
        float sway = swayWidth == 0 ? 0 : swayWidth * MathF.Sin((age * .9f + phase) * 2 * MathF.PI) * Math.Min(1, age * 3);

        var transform = Matrix3x2.CreateTranslation(-picture.DrawnArea.MidX, -picture.DrawnArea.MidY)
            * Matrix3x2.CreateScale(size, size * flipScale)
            * Matrix3x2.CreateRotation(angle)
            * Matrix3x2.CreateTranslation(MathF.Sin(direction) * distance + sway, drop - MathF.Cos(direction) * distance);
        var colour = new SKColor(kind.Tints[(int)(tint * kind.Tints.Length)]);
        p.DrawPicture(picture, transform, colour, alpha, kind.Glows);
    }

    /// <summary>Gives the same random numbers for a particle in every frame.</summary>
    struct ParticleRandom(uint seed)
    {
        // One is added, because a state of 0 would give only zeros. The factor is large, so that neighbouring seeds give different numbers.
        uint state = (seed + 1) * 2654435769;

        /// <summary>From 0 to 1.</summary>
        public float Next()
        {
            // The generator "xorshift".
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            return (state >> 8) / (float)(1 << 24);  // the upper 24 bits, because a float holds no more
        }
    }
}
