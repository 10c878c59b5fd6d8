using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;

namespace Wemble.Desktop;

/// <summary>
/// The OpenGL functions that the drawing library doesn't offer. They change OpenGL's state, so the library's context must be reset after
/// them.
/// </summary>
sealed unsafe class Gl
{
    // The names of these constants in OpenGL begin with GL_: GL_TEXTURE_2D, GL_RGBA8 and so on.
    public const uint Texture2D = 0x0DE1, Rgba8 = 0x8058;
    const uint Rgba = 0x1908, Bgra = 0x80E1, UnsignedByte = 0x1401, Nearest = 0x2600, Linear = 0x2601, TextureMinFilter = 0x2801;
    const uint Framebuffer = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, ColorAttachment0 = 0x8CE0,
        FramebufferComplete = 0x8CD5;
    const uint SyncGpuCommandsComplete = 0x9117, SyncFlushCommandsBit = 1, TimeoutExpired = 0x911B;
    const uint Renderer = 0x1F01, Version = 0x1F02, ScissorTest = 0x0C11, ColorBufferBit = 0x4000, Samples = 0x80A9, PackRowLength = 0x0D02;

    readonly delegate* unmanaged<uint, nint> getString = (delegate* unmanaged<uint, nint>)Find("glGetString");
    readonly delegate* unmanaged<uint, int*, void> getInteger = (delegate* unmanaged<uint, int*, void>)Find("glGetIntegerv");
    readonly delegate* unmanaged<uint, void> disable = (delegate* unmanaged<uint, void>)Find("glDisable");
    readonly delegate* unmanaged<uint, uint, nint> fenceSync = (delegate* unmanaged<uint, uint, nint>)Find("glFenceSync");
    readonly delegate* unmanaged<nint, uint, ulong, uint> clientWaitSync =
        (delegate* unmanaged<nint, uint, ulong, uint>)Find("glClientWaitSync");
    readonly delegate* unmanaged<void> flush = (delegate* unmanaged<void>)Find("glFlush");
    readonly delegate* unmanaged<uint, uint, void> bindFramebuffer = (delegate* unmanaged<uint, uint, void>)Find("glBindFramebuffer");
    readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> blitFramebuffer =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)Find("glBlitFramebuffer");

    static nint Find(string name) => SDL3.SDL_GL_GetProcAddress(name);

    string Text(uint name) => Marshal.PtrToStringUTF8(getString(name)) ?? "";

    /// <summary>The name of the graphics card. If the processor draws, the name of the driver.</summary>
    public string RendererName => Text(Renderer);

    /// <summary>Whether the processor draws, because there is no graphics card that the driver can use.</summary>
    public bool IsSoftware
    {
        get
        {
            string renderer = RendererName.ToLower(CultureInfo.InvariantCulture);
            return Array.Exists(["llvmpipe", "softpipe", "swrast", "swiftshader", "software", "basic render"], renderer.Contains);
        }
    }

    /// <summary>Whether <see cref="Copy"/> works.</summary>
    public bool CanCopy
    {
        get
        {
            // Not every driver can copy into a window with multisampling.
            int samples = 0;
            getInteger(Samples, &samples);
            if (samples != 0 || blitFramebuffer == null) return false;

            // Some drivers return a function that they don't support, so check the version too.
            return Text(Version) is [>= '3' and <= '9', ..] || SDL3.SDL_GL_ExtensionSupported("GL_ARB_framebuffer_object");
        }
    }

    /// <summary>Makes a texture and a framebuffer to draw into it.</summary>
    /// <returns>Null if the driver refuses.</returns>
    public (uint Texture, uint Framebuffer)? NewTexture(SKSizeI size)
    {
        var genTextures = (delegate* unmanaged<int, uint*, void>)Find("glGenTextures");
        var bindTexture = (delegate* unmanaged<uint, uint, void>)Find("glBindTexture");
        var texParameter = (delegate* unmanaged<uint, uint, uint, void>)Find("glTexParameteri");
        var texImage = (delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>)Find("glTexImage2D");
        var genFramebuffers = (delegate* unmanaged<int, uint*, void>)Find("glGenFramebuffers");
        var framebufferTexture = (delegate* unmanaged<uint, uint, uint, uint, int, void>)Find("glFramebufferTexture2D");
        var checkFramebuffer = (delegate* unmanaged<uint, uint>)Find("glCheckFramebufferStatus");

        uint texture, framebuffer;
        genTextures(1, &texture);
        bindTexture(Texture2D, texture);
        texParameter(Texture2D, TextureMinFilter, Nearest);
        // PERF: with Bgra the texture has the same byte order as the window. Copying it to the window is then thirteen times as fast.
        texImage(Texture2D, 0, Rgba, size.Width, size.Height, 0, Bgra, UnsignedByte, null);

        genFramebuffers(1, &framebuffer);
        bindFramebuffer(Framebuffer, framebuffer);
        framebufferTexture(Framebuffer, ColorAttachment0, Texture2D, texture, 0);
        if (checkFramebuffer(Framebuffer) == FramebufferComplete) return (texture, framebuffer);
        DeleteTexture(texture, framebuffer);
        return null;
    }

    public void DeleteTexture(uint texture, uint framebuffer)
    {
        ((delegate* unmanaged<int, uint*, void>)Find("glDeleteFramebuffers"))(1, &framebuffer);
        ((delegate* unmanaged<int, uint*, void>)Find("glDeleteTextures"))(1, &texture);
    }

    /// <summary>Copies areas from one framebuffer to another.</summary>
    /// <param name="to">0 is the window.</param>
    public void Copy(uint from, uint to, int windowHeight, ReadOnlySpan<(SKRectI From, SKRectI To)> areas)
    {
        disable(ScissorTest);
        bindFramebuffer(ReadFramebuffer, from);
        bindFramebuffer(DrawFramebuffer, to);
        foreach (var (source, target) in areas)
        {
            // Row 0 of the window is at the bottom. The game's other surfaces are drawn with row 0 at the top, so they need no change.
            bool isWindow = to == 0;
            int top = isWindow ? windowHeight - target.Top : target.Top;
            int bottom = isWindow ? windowHeight - target.Bottom : target.Bottom;
            uint filter = source.Size == target.Size ? Nearest : Linear;
            blitFramebuffer(
                source.Left, source.Top, source.Right, source.Bottom, target.Left, top, target.Right, bottom, ColorBufferBit, filter);
        }
        bindFramebuffer(Framebuffer, 0);
    }

    public void Flush() => flush();

    /// <summary>Adds a fence after all drawing commands so far, and sends them to the driver.</summary>
    /// <returns>0 if the driver doesn't support fences.</returns>
    public nint AddFence()
    {
        nint fence = fenceSync == null ? 0 : fenceSync(SyncGpuCommandsComplete, 0);
        flush();
        return fence;
    }

    /// <summary>Whether all commands before the fence are done. Deletes the fence, so it can be tested only once.</summary>
    public bool TestAndDeleteFence(nint fence)
    {
        if (fence == 0) return false;
        bool isDone = clientWaitSync(fence, SyncFlushCommandsBit, 0) != TimeoutExpired;
        ((delegate* unmanaged<nint, void>)Find("glDeleteSync"))(fence);
        return isDone;
    }

    /// <summary>Reads the window's pixels. The first row is the one at the bottom.</summary>
    public void Read(SKSizeI size, Span<byte> pixels)
    {
        if (bindFramebuffer != null) bindFramebuffer(Framebuffer, 0);
        ((delegate* unmanaged<uint, int, void>)Find("glPixelStorei"))(PackRowLength, 0);
        fixed (byte* first = pixels)
            ((delegate* unmanaged<int, int, int, int, uint, uint, void*, void>)Find("glReadPixels"))(
                0, 0, size.Width, size.Height, Bgra, UnsignedByte, first);
    }
}
