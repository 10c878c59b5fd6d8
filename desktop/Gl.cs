using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;

namespace Wemble.Desktop;

/// <summary>The few functions of OpenGL that the renderer doesn't offer. It has to be told afterwards that its settings are gone.</summary>
sealed unsafe class Gl
{
    public const uint Texture = 0x0DE1, Rgba8 = 0x8058;
    const uint Rgba = 0x1908, Bgra = 0x80E1, Bytes = 0x1401, Nearest = 0x2600, Linear = 0x2601, MinFilter = 0x2801;
    const uint Frame = 0x8D40, ReadFrame = 0x8CA8, DrawFrame = 0x8CA9, Attachment = 0x8CE0, Complete = 0x8CD5;
    const uint AllWorkDone = 0x9117, SendOff = 1, StillAtWork = 0x911B;
    const uint Renderer = 0x1F01, Version = 0x1F02, Scissors = 0x0C11, Colours = 0x4000, Samples = 0x80A9, PackedRow = 0x0D02;

    readonly delegate* unmanaged<uint, nint> getString = (delegate* unmanaged<uint, nint>)Find("glGetString");
    readonly delegate* unmanaged<uint, int*, void> getInteger = (delegate* unmanaged<uint, int*, void>)Find("glGetIntegerv");
    readonly delegate* unmanaged<uint, void> disable = (delegate* unmanaged<uint, void>)Find("glDisable");
    readonly delegate* unmanaged<uint, uint, nint> mark = (delegate* unmanaged<uint, uint, nint>)Find("glFenceSync");
    readonly delegate* unmanaged<nint, uint, ulong, uint> waitFor = (delegate* unmanaged<nint, uint, ulong, uint>)Find("glClientWaitSync");
    readonly delegate* unmanaged<void> flush = (delegate* unmanaged<void>)Find("glFlush");
    readonly delegate* unmanaged<uint, uint, void> bindFrame = (delegate* unmanaged<uint, uint, void>)Find("glBindFramebuffer");
    readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> blit =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)Find("glBlitFramebuffer");

    static nint Find(string name) => SDL3.SDL_GL_GetProcAddress(name);

    string Text(uint name) => Marshal.PtrToStringUTF8(getString(name)) ?? "";

    /// <summary>No card does the work.</summary>
    public bool IsSoftware =>
        Array.Exists(["llvmpipe", "softpipe", "swrast", "swiftshader", "software", "basic render"], Text(Renderer).ToLower(CultureInfo.InvariantCulture).Contains);

    /// <summary>Some drivers name a function that they don't have; and none copies into a window that smooths by several samples.</summary>
    public bool CanCopy
    {
        get
        {
            int samples = 0;
            getInteger(Samples, &samples);
            return blit != null && samples == 0 && (Text(Version) is [>= '3' and <= '9', ..] || SDL3.SDL_GL_ExtensionSupported("GL_ARB_framebuffer_object"));
        }
    }

    /// <summary>A texture and the frame buffer around it; null when the driver refuses.</summary>
    public (uint Texture, uint Frame)? NewSheet(SKSizeI size)
    {
        uint texture, frame;
        ((delegate* unmanaged<int, uint*, void>)Find("glGenTextures"))(1, &texture);
        ((delegate* unmanaged<uint, uint, void>)Find("glBindTexture"))(Texture, texture);
        ((delegate* unmanaged<uint, uint, uint, void>)Find("glTexParameteri"))(Texture, MinFilter, Nearest);
        // PERF: asked for in this way it gets the window's order of bytes, and showing it is a plain copy: thirteen times as fast.
        ((delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>)Find("glTexImage2D"))(
            Texture, 0, Rgba, size.Width, size.Height, 0, Bgra, Bytes, null);
        ((delegate* unmanaged<int, uint*, void>)Find("glGenFramebuffers"))(1, &frame);
        bindFrame(Frame, frame);
        ((delegate* unmanaged<uint, uint, uint, uint, int, void>)Find("glFramebufferTexture2D"))(Frame, Attachment, Texture, texture, 0);
        if (((delegate* unmanaged<uint, uint>)Find("glCheckFramebufferStatus"))(Frame) == Complete) return (texture, frame);
        DropSheet(texture, frame);
        return null;
    }

    public void DropSheet(uint texture, uint frame)
    {
        ((delegate* unmanaged<int, uint*, void>)Find("glDeleteFramebuffers"))(1, &frame);
        ((delegate* unmanaged<int, uint*, void>)Find("glDeleteTextures"))(1, &texture);
    }

    /// <param name="to">0: the window, whose rows count from its foot.</param>
    public void Copy(uint from, uint to, int windowHeight, ReadOnlySpan<(SKRectI From, SKRectI To)> areas)
    {
        disable(Scissors);
        bindFrame(ReadFrame, from);
        bindFrame(DrawFrame, to);
        foreach (var (a, b) in areas)
        {
            var (top, bottom) = to == 0 ? (windowHeight - b.Top, windowHeight - b.Bottom) : (b.Top, b.Bottom);
            blit(a.Left, a.Top, a.Right, a.Bottom, b.Left, top, b.Right, bottom, Colours, a.Size == b.Size ? Nearest : Linear);
        }
        bindFrame(Frame, 0);
    }

    public void Flush() => flush();

    /// <summary>Marks where the work stands, and sends it off. 0 where the driver knows no marks.</summary>
    public nint Mark()
    {
        nint here = mark == null ? 0 : mark(AllWorkDone, 0);
        flush();
        return here;
    }

    /// <summary>All work before the mark is done. Asked once.</summary>
    public bool HasPassed(nint at)
    {
        if (at == 0) return false;
        bool isPassed = waitFor(at, SendOff, 0) != StillAtWork;
        ((delegate* unmanaged<nint, void>)Find("glDeleteSync"))(at);
        return isPassed;
    }

    /// <summary>The window's pixels, from its foot upwards.</summary>
    public void Read(SKSizeI size, Span<byte> into)
    {
        if (bindFrame != null) bindFrame(Frame, 0);
        ((delegate* unmanaged<uint, int, void>)Find("glPixelStorei"))(PackedRow, 0);
        fixed (byte* first = into)
            ((delegate* unmanaged<int, int, int, int, uint, uint, void*, void>)Find("glReadPixels"))(0, 0, size.Width, size.Height, Bgra, Bytes, first);
    }
}
