using System.Numerics;

namespace Wemble.Host;

/// <summary>Walks the tree and lists what is to be seen, group by group.</summary>
sealed class DrawList(Run run)
{
    const float BoardPixelsPerUnit = 128;

    readonly List<DrawGroup> groups = [];
    int used;
    Eye eye;

    public DrawGroup Gather()
    {
        used = 0;
        var all = NewGroup(null, isLayer: false);
        var cameras = run.Get<Cameras>();
        foreach (var top in run.Root.Children)
        {
            if (!top.Active || cameras.For(top) is not { } camera) continue;
            eye = camera.Eye;
            Walk(top, Matrix4x4.Identity, 1, BoardPixelsPerUnit, all);
        }
        return all;
    }

    DrawGroup NewGroup(Block? block, bool isLayer)
    {
        if (used == groups.Count) groups.Add(new());
        var group = groups[used++];
        group.Begin(block, isLayer);
        return group;
    }

    void Walk(SceneObject o, in Matrix4x4 above, float alpha, float pixelsPerUnit, DrawGroup group)
    {
        var place = o.LocalMatrix * above;
        var block = o.Find<Block>();
        if (block is { Live: true })
        {
            if (block.Fade <= .002f) return;
            pixelsPerUnit = block.PixelsPerUnit ?? pixelsPerUnit;
            alpha *= block.Fade;
            bool isLayer = block.AsOne && alpha < .998f;
            var inner = NewGroup(block, isLayer);
            group.Add(new()
            {
                Layer = block.Layer, Order = block.Order, Depth = eye.DepthOf(place), Group = inner,
                Place = eye.Flatten(place, pixelsPerUnit), Alpha = alpha,
            });
            group = inner;
            if (isLayer) alpha = 1;
        }
        foreach (var c in o.Parts)
            if (c is Seen { Live: true, Alpha: > .002f } seen)
                group.Add(new()
                {
                    Layer = seen.Layer, Order = seen.Order, Depth = eye.DepthOf(place), Seen = seen,
                    Place = eye.Flatten(place, pixelsPerUnit), Alpha = alpha,
                });
        foreach (var child in o.Children)
            if (child.Active) Walk(child, place, alpha, pixelsPerUnit, group);
    }
}
