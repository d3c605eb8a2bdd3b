using System.Drawing;

namespace Gemtide.Engine;

/// <summary>Puts the window back where the player left it, after full screen and after a restart. MonoGame would centre it.</summary>
sealed unsafe class NativeWindow(nint handle, WindowPlace place)
{
    const uint FullScreenFlags = 0x1001, MinimizedFlag = 0x40, MaximizedFlag = 0x80;

    WindowPlace _place = place;
    JobHandle? _resting;

    /// <summary>For each display, the area that taskbars and menus leave free. The main display comes first.</summary>
    public static List<Rectangle> Displays
    {
        get
        {
            var areas = new List<Rectangle>();
            for (var i = 0; i < ((delegate* unmanaged<int>)Sdl.Export("SDL_GetNumVideoDisplays"))(); i++)
            {
                Rectangle area;
                if (((delegate* unmanaged<int, Rectangle*, int>)Sdl.Export("SDL_GetDisplayUsableBounds"))(i, &area) == 0)
                    areas.Add(area);
            }
            return areas;
        }
    }

    uint Flags => ((delegate* unmanaged<nint, uint>)Sdl.Export("SDL_GetWindowFlags"))(handle);

    bool IsFullScreen => (Flags & FullScreenFlags) != 0;

    Rectangle Content
    {
        get
        {
            int x, y, width, height;
            ((delegate* unmanaged<nint, int*, int*, void>)Sdl.Export("SDL_GetWindowPosition"))(handle, &x, &y);
            ((delegate* unmanaged<nint, int*, int*, void>)Sdl.Export("SDL_GetWindowSize"))(handle, &width, &height);
            return new Rectangle(x, y, width, height);
        }
    }

    Rectangle Outer
    {
        get
        {
            int top = 0, left = 0, bottom = 0, right = 0;
            ((delegate* unmanaged<nint, int*, int*, int*, int*, int>)Sdl.Export("SDL_GetWindowBordersSize"))(
                handle, &top, &left, &bottom, &right);
            var content = Content;
            return new Rectangle(content.X - left, content.Y - top, left + content.Width + right, top + content.Height + bottom);
        }
    }

    /// <summary>Puts the window back in its last place. Call this before the window shows, so that nobody sees it move.</summary>
    public void Restore()
    {
        LeaveFullScreen();
        if (_place.IsFullScreen)
            SetFullScreen(FullScreenFlags);
    }

    public void Resize(int width, int height) =>
        ((delegate* unmanaged<nint, int, int, void>)Sdl.Export("SDL_SetWindowSize"))(handle, width, height);

    public void AskForAttention()
    {
        const int untilFocused = 2;
        ((delegate* unmanaged<nint, int, int>)Sdl.Export("SDL_FlashWindow"))(handle, untilFocused);
    }

    public void ComeForward()
    {
        if ((Flags & MinimizedFlag) != 0)
            ((delegate* unmanaged<nint, void>)Sdl.Export("SDL_RestoreWindow"))(handle);
        ((delegate* unmanaged<nint, void>)Sdl.Export("SDL_RaiseWindow"))(handle);
    }

    /// <summary>
    /// Enters or leaves full screen: a window without a frame, as large as the display. The display keeps its resolution.
    /// </summary>
    public void SwitchFullScreen()
    {
        NotePlace();
        if (IsFullScreen)
            LeaveFullScreen();
        else
            SetFullScreen(FullScreenFlags);
    }

    /// <summary>
    /// Saves the window's place a second after its last change. A window that is being maximised gets its new size before it is marked as
    /// maximised, so an immediate save would store the maximised size as the window's normal size.
    /// </summary>
    public void OnChanged()
    {
        _resting?.Kill();
        _resting = Jobs.After(1, NotePlace);
    }

    public void NotePlace()
    {
        var flags = Flags;
        if ((flags & MinimizedFlag) != 0)
            return;
        if (IsFullScreen)
            _place = _place with { IsFullScreen = true };
        else if ((flags & MaximizedFlag) != 0)
            _place = _place with { IsFullScreen = false, IsMaximized = true };
        else
            _place = new WindowPlace(Content, Outer);
        _place.Save();
    }

    void LeaveFullScreen()
    {
        SetFullScreen(0);
        Resize(_place.Content.Width, _place.Content.Height);

        // Linux will put the corner of the window's frame at this position, other systems the corner of its content.
        var corner = OperatingSystem.IsLinux() ? _place.Outer : _place.Content;
        ((delegate* unmanaged<nint, int, int, void>)Sdl.Export("SDL_SetWindowPosition"))(handle, corner.X, corner.Y);
        if (_place.IsMaximized)
            ((delegate* unmanaged<nint, void>)Sdl.Export("SDL_MaximizeWindow"))(handle);
    }

    void SetFullScreen(uint flags) =>
        ((delegate* unmanaged<nint, uint, int>)Sdl.Export("SDL_SetWindowFullscreen"))(handle, flags);
}
