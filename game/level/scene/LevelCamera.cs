using System.Numerics;
using Wemble.Board;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Chooses the part of the scene that is visible: the whole board, with space for the panels around it, in any window.</summary>
public sealed class LevelCamera(Camera camera, Grid grid, LevelRuntimeModel level) : Component
{
    // Space beside and above the board, in cells.
    const float ColumnsForPanels = 6, FreeRows = 1;
    const float ZoomOutSize = 1.5f, RiseForTools = 1, ZoomSeconds = .3f;
    const double ReturnSeconds = .4;

    /// <summary>From 0, the usual view, to 1, zoomed out.</summary>
    float zoomOut;

    /// <summary>How far the camera moves up while it zooms out, in cells.</summary>
    float rise;

    /// <summary>
    /// The space that is kept free below the board, in pixels of the interface. Changes step by step until it is the wanted one.
    /// </summary>
    float spaceBelow, wantedSpaceBelow;

    protected override void Created()
    {
        Run.Get<Screen>().Changed += UpdateCamera;
        UpdateCamera();
    }

    protected override void Started() => grid.Visuals.ZoomedOutChanged += isZoomedOut => Zoom(isZoomedOut, RiseForTools);
    protected override void Destroyed() => Run.Get<Screen>().Changed -= UpdateCamera;

    void UpdateCamera()
    {
        var (size, y) = UsualView(spaceBelow);
        camera.Size = size + ZoomOutSize * zoomOut;
        camera.Object.Position = camera.Object.Position with { Y = y + rise * zoomOut };
    }

    /// <returns>The camera's size and height when it isn't zoomed out.</returns>
    (float Size, float Y) UsualView(float spaceBelow)
    {
        var screen = Run.Get<Screen>().Size;
        float aspect = screen.X / screen.Y;
        float boardHeight = level.Row + FreeRows;
        float boardWidth = level.Col + ColumnsForPanels;

        float screenHeight = Math.Max(Theme.ScreenHeight, Theme.ScreenWidth / aspect);  // in the same pixels as spaceBelow
        float freeShare = spaceBelow / screenHeight;
        float shareForBoard = 1 - freeShare;

        // The camera's size is half the height of what it shows. The board must fit into it in both directions.
        float size = Math.Max(boardHeight / shareForBoard, boardWidth / aspect) / 2;

        // The camera stands at the centre of the board. If the board would then reach into the space that must stay free below it, the
        // camera stands lower, which moves the board up.
        const float centreOfBoard = 0;
        float lowerEdgeOfBoard = -boardHeight / 2;
        float topOfFreeSpace = size * (2 * freeShare - 1);  // seen from the camera, whose view reaches from -size to size
        float highestCameraY = lowerEdgeOfBoard - topOfFreeSpace;  // at this height, the free space ends at the board's lower edge
        return (size, Math.Min(centreOfBoard, highestCameraY));
    }

    /// <summary>Keeps space free below the board for the text of a lesson. The board moves up, and becomes smaller if necessary.</summary>
    public void KeepFreeBelow(float pixels)
    {
        wantedSpaceBelow = pixels;
        SetSpaceBelow(pixels);
    }

    /// <summary>Moves the board back to its usual place, when nothing has to stay free below it any more.</summary>
    /// <returns>Ends when the board has arrived.</returns>
    public Tween ReturnToUsualView()
    {
        wantedSpaceBelow = 0;
        return Object.Value(spaceBelow, 0, ReturnSeconds, SetSpaceBelow).With(Ease.InOutSine);
    }

    void SetSpaceBelow(double pixels)
    {
        spaceBelow = (float)pixels;
        UpdateCamera();
    }

    /// <summary>Zooms out, to show more of what is above the board, or back to the usual view.</summary>
    /// <param name="riseBy">How far the camera also moves up while it zooms out, in cells.</param>
    public Tween Zoom(bool isZoomedOut, float riseBy = 0)
    {
        if (isZoomedOut) rise = riseBy;  // kept for zooming back, when the camera must come down as far as it has risen
        return Object.Value(zoomOut, isZoomedOut ? 1 : 0, ZoomSeconds, value =>
        {
            zoomOut = (float)value;
            UpdateCamera();
        });
    }

    /// <summary>
    /// Converts the position of something that stands still on the screen, such as an icon, to its position in the usual view. Items that
    /// fly to the icon while the camera zooms back arrive at the right place with it.
    /// </summary>
    public Vector3 PositionInUsualView(Vector3 position)
    {
        var cameraPosition = camera.Object.Position;
        var (size, y) = UsualView(wantedSpaceBelow);
        return (position - cameraPosition) * (size / camera.Size) + cameraPosition with { Y = y };
    }
}
