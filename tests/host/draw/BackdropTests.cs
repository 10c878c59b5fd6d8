/*
 * Compares a Backdrop, which may keep what it has painted, with a plain Block that holds the same
 * scene. Two Gardens are built alike and driven through the same frame numbers, and their pictures
 * must be equal byte for byte. Each Garden owns its Run and steps it once per call of At, so both
 * must be called once for each frame to stay in step.
 */
using Wemble.Host;

namespace Wemble.Tests.Host.Draw;

public class BackdropTests
{
    /// <summary>Somebody walks to and fro before a hedge and behind it, past things that rest.</summary>
    sealed class Garden : IDisposable
    {
        readonly Run run = new(new() { Strict = true });
        readonly SceneObject garden, walker;

        public Garden(Block ground)
        {
            run.Get<Screen>().Resize(new(160, 120));
            new SceneObject("camera", run.Root) { Position = new(0, 0, -10) }.Add(new Camera { Size = 3 });
            garden = new("garden", run.Root);
            garden.Add(ground);
            Put("level-noon", 0, 0, 5);
            // Two rows of four tiles: the lower one at depth 1, the upper one at depth -1, where a
            // smaller depth is nearer to the viewer.
            for (int i = 0; i < 8; i++) Put("tile-green", i % 4 * 1.1f - 1.6f, i / 4 * .8f - .4f, 1 - i / 4 * 2);
            walker = Put("tile-red", 0, 0, 0);
        }

        SceneObject Put(string picture, float x, float y, float z)
        {
            var o = new SceneObject(picture, garden) { Position = new(x, y, z) };
            o.Add(new Sprite(run.Get<Pictures>().Of(picture)));
            return o;
        }

        public byte[] At(int frame)
        {
            run.Step();
            // Nobody moves in the first 40 frames, so the backdrop can come to rest before the
            // walk begins.
            float way = Math.Max(0, frame - 40) / 10f;
            // The depth changes every 60 frames between -.5, which is between the two rows, and
            // 1.5, which is behind both but still before the ground at 5.
            walker.Position = new(4 * MathF.Cos(way), .3f, frame / 60 % 2 * 2 - .5f);
            if (frame == 90) garden.Children[2].Destroy();
            if (frame == 100) garden.Children[3].Position += new System.Numerics.Vector3(.2f, 0, 0);
            if (frame == 110) garden.Children[1].Find<Sprite>()!.Alpha = .5f;
            return run.TakePicture();
        }

        public void Dispose() => run.Dispose();
    }

    [Fact]
    public void WhatIsPaintedOnceLooksAsIfItWerePaintedEachTime()
    {
        var backdrop = new Backdrop { HasDepth = true };
        using var kept = new Garden(backdrop);
        using var plain = new Garden(new Block { HasDepth = true });
        int rests = 0;
        for (int frame = 0; frame < 160; frame++)
        {
            Assert.True(plain.At(frame).AsSpan().SequenceEqual(kept.At(frame)), $"The picture differs in frame {frame}.");
            if (backdrop.Rests) rests++;
        }
        // Equal pictures alone would also pass if the backdrop were repainted each time, so it
        // must rest in at least 100 of the 160 frames, though not in all.
        Assert.InRange(rests, 100, 159);
    }
}
