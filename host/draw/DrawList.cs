using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Lists everything that is visible, in drawing order. With <c>forTouch</c> it lists what can be touched instead, in the same order. The
/// list is made again for each frame by going through all objects.
/// </summary>
sealed class DrawList(Run run, bool forTouch = false)
{
    /// <summary>How many pixels of a picture make one unit of the world, unless a <see cref="Block"/> says otherwise.</summary>
    internal const float UsualPixelsPerUnit = 128;

    /// <summary>Things with this alpha or less aren't listed.</summary>
    const float InvisibleAlpha = .002f;

    readonly List<DrawGroup> groups = [];
    int usedGroups;

    /// <summary>The projection for the objects that are being listed.</summary>
    CameraProjection projection;

    /// <summary>The projection for things that are fixed to the screen while the world is dragged.</summary>
    CameraProjection screenProjection;
    bool isInDraggableWorld;

    public IEnumerable<DrawGroup> Groups => groups.Take(usedGroups);

    /// <summary>The active camera that the player can drag, if there is one. Always null in a list for touch.</summary>
    public Camera? DraggableCamera { get; private set; }

    /// <summary>
    /// The pixel at the view's upper left corner. With a <see cref="DraggableCamera"/>, all pixels in the list count from the world's
    /// origin. Otherwise the corner is (0, 0).
    /// </summary>
    public Vector2 ViewCorner { get; private set; }

    /// <summary>Goes through the objects of all scenes and makes the list for this frame.</summary>
    /// <returns>The outermost group.</returns>
    public DrawGroup Collect()
    {
        usedGroups = 0;  // the groups of the last frame are filled again
        var outermostGroup = NewGroup(null, isFadingAsOne: false);
        var cameras = run.Get<Cameras>();
        if (!forTouch)
        {
            // PERF: when the player drags the view, only ViewCorner changes. The repainter then moves what is already drawn, and doesn't
            // draw it again.
            DraggableCamera = cameras.DraggableCamera;
            ViewCorner = DraggableCamera?.Projection.ViewCorner ?? Vector2.Zero;
        }
        foreach (var top in run.Root.Children)
        {
            if (!top.Active) continue;
            var camera = cameras.For(top);
            if (camera == null) continue;
            SetProjections(camera);
            AddTree(top, Matrix4x4.Identity, alpha: 1, UsualPixelsPerUnit, outermostGroup);
        }
        return outermostGroup;
    }

    /// <summary>
    /// Sets the projections for the objects that this camera shows. While the player drags the view, objects of the world keep their
    /// pixels, and things that are fixed to the screen move with <see cref="ViewCorner"/>.
    /// </summary>
    void SetProjections(Camera camera)
    {
        screenProjection = camera.Projection.WithViewCorner(ViewCorner);
        isInDraggableWorld = camera == DraggableCamera;
        projection = isInDraggableWorld ? screenProjection.AroundWorldOrigin : screenProjection;
    }

    DrawGroup NewGroup(Block? block, bool isFadingAsOne)
    {
        if (usedGroups == groups.Count) groups.Add(new());
        var group = groups[usedGroups++];
        group.Begin(block, isFadingAsOne);
        return group;
    }

    /// <summary>Lists an object and everything below it.</summary>
    void AddTree(SceneObject o, in Matrix4x4 parentMatrix, float alpha, float pixelsPerUnit, DrawGroup group)
    {
        if (isInDraggableWorld && o == DraggableCamera!.Object)
        {
            // Objects under the camera move with it, so they are fixed to the screen.
            isInDraggableWorld = false;
            projection = screenProjection;
            AddTree(o, parentMatrix, alpha, pixelsPerUnit, group);
            isInDraggableWorld = true;
            projection = screenProjection.AroundWorldOrigin;
            return;
        }

        var matrix = o.LocalMatrix * parentMatrix;
        var block = BlockOf(o);
        if (block != null)
        {
            alpha *= block.Alpha;
            if (alpha <= InvisibleAlpha) return;
            pixelsPerUnit = block.PixelsPerUnit ?? pixelsPerUnit;
            group = AddGroup(block, matrix, alpha, pixelsPerUnit, group);
            if (group.IsFadingAsOne) alpha = 1;  // the layer fades as a whole
        }
        foreach (var component in o.ComponentList)
        {
            if (!component.IsActive) continue;
            var order = OrderOf(component);
            if (order == null) continue;
            group.Add(new()
            {
                Layer = order.Value.Layer, Order = order.Value.Order, Depth = projection.DepthOf(matrix), Component = component,
                Transform = projection.ToScreen(matrix, pixelsPerUnit), Alpha = alpha, IsInDraggableWorld = isInDraggableWorld,
            });
        }
        foreach (var child in o.Children)
        {
            if (child.Active) AddTree(child, matrix, alpha, pixelsPerUnit, group);
        }
    }

    static Block? BlockOf(SceneObject o)
    {
        foreach (var component in o.ComponentList)
        {
            if (component is Block { IsActive: true } block) return block;
        }
        return null;
    }

    /// <summary>Adds a group for a block and its children.</summary>
    DrawGroup AddGroup(Block block, in Matrix4x4 matrix, float alpha, float pixelsPerUnit, DrawGroup outer)
    {
        bool isFadingAsOne = block.FadesAsOne && alpha < .998f;  // an opaque block isn't fading
        var inner = NewGroup(block, isFadingAsOne);
        outer.Add(new()
        {
            Layer = block.Layer, Order = block.Order, Depth = projection.DepthOf(matrix), Group = inner,
            Transform = projection.ToScreen(matrix, pixelsPerUnit), IsInDraggableWorld = isInDraggableWorld,
            Alpha = alpha,  // only used if the group fades as one
        });
        return inner;
    }

    /// <summary>
    /// Returns where a component belongs in the order, or null if it doesn't belong into this list. An area that can be touched has the
    /// order of the picture on its object.
    /// </summary>
    (int Layer, int Order)? OrderOf(Component component)
    {
        if (!forTouch)
        {
            if (component is not Drawable { Alpha: > InvisibleAlpha } drawable) return null;
            return (drawable.Layer, drawable.Order);
        }

        if (component is not ITouched touched) return null;
        if (touched.IsBehindAll) return (int.MinValue, 0);
        var picture = component as Drawable ?? component.Object.Find<Drawable>();
        return picture != null ? (picture.Layer, picture.Order) : (0, 0);
    }
}
