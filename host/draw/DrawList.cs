using System.Numerics;

namespace Wemble.Host;

/// <summary>Walks the tree and lists what is to be seen, or what can be touched, group by group in the same order.</summary>
sealed class DrawList(Run run, bool forTouch = false)
{
    internal const float BoardPixelsPerUnit = 128;
    const float Invisible = .002f;

    readonly List<DrawGroup> groups = [];
    int used;
    CameraProjection eye, onScreen;
    bool slides;

    public IEnumerable<DrawGroup> Groups => groups.Take(used);

    /// <summary>The camera that the drawn view slides with, if one is on.</summary>
    public Camera? DraggedCamera { get; private set; }

    /// <summary>The view's upper left corner, in the pixels that places are given in.</summary>
    public Vector2 ViewCorner { get; private set; }

    public DrawGroup Collect()
    {
        used = 0;
        var all = NewGroup(null, isLayer: false);
        var cameras = run.Get<Cameras>();
        DraggedCamera = forTouch ? null : cameras.DraggedCamera;
        ViewCorner = DraggedCamera?.Projection.ViewCorner ?? default;
        foreach (var top in run.Root.Children)
        {
            if (!top.Active || cameras.For(top) is not { } camera) continue;
            onScreen = camera.Projection.WithViewCorner(ViewCorner);
            slides = camera == DraggedCamera;
            eye = slides ? onScreen.AroundWorldOrigin : onScreen;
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
        if (slides && o == DraggedCamera!.Object)
        {
            // What hangs on the camera goes with it exactly.
            (eye, slides) = (onScreen, false);
            Walk(o, above, alpha, pixelsPerUnit, group);
            (eye, slides) = (onScreen.AroundWorldOrigin, true);
            return;
        }
        var place = o.LocalMatrix * above;
        if (BlockOf(o) is { } block)
        {
            alpha *= block.Alpha;
            if (alpha <= Invisible) return;
            pixelsPerUnit = block.PixelsPerUnit ?? pixelsPerUnit;
            group = Enter(block, place, alpha, pixelsPerUnit, group);
            if (group.IsLayer) alpha = 1;
        }
        foreach (var c in o.ComponentList)
            if (c.IsActive && OrderOf(c) is var (layer, order))
                group.Add(new()
                {
                    Layer = layer, Order = order, Depth = eye.DepthOf(place), Component = c,
                    Transform = eye.ToScreen(place, pixelsPerUnit), Alpha = alpha, IsInDraggedWorld = slides,
                });
        foreach (var child in o.Children)
            if (child.Active) Walk(child, place, alpha, pixelsPerUnit, group);
    }

    static Block? BlockOf(SceneObject o)
    {
        foreach (var c in o.ComponentList)
            if (c is Block { IsActive: true } block) return block;
        return null;
    }

    DrawGroup Enter(Block block, in Matrix4x4 place, float alpha, float pixelsPerUnit, DrawGroup outer)
    {
        var inner = NewGroup(block, isLayer: block.FadesAsOne && alpha < .998f);
        outer.Add(new()
        {
            Layer = block.Layer, Order = block.Order, Depth = eye.DepthOf(place), Group = inner,
            Transform = eye.ToScreen(place, pixelsPerUnit), Alpha = alpha, IsInDraggedWorld = slides,
        });
        return inner;
    }

    /// <summary>Null for what has no place in this list. An area for taps lies as far in front as the picture on its object.</summary>
    (int Layer, int Order)? OrderOf(Component c)
    {
        if (!forTouch) return c is Drawable { Alpha: > Invisible } seen ? (seen.Layer, seen.Order) : null;
        if (c is not ITouched touched) return null;
        if (touched.IsBehindAll) return (int.MinValue, 0);
        var picture = c as Drawable ?? c.Object.Find<Drawable>();
        return picture != null ? (picture.Layer, picture.Order) : (0, 0);
    }
}
