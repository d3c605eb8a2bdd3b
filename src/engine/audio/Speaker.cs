namespace Gemtide.Engine;

/// <summary>The sound device. The game is silent until SwitchOn is called, and while the machine has no device.</summary>
static unsafe class Speaker
{
    const int WakeMilliseconds = 50;

    static readonly Lock Gate = new();
    static readonly List<StreamedPlayback> Streams = [];
    static readonly AutoResetEvent Called = new(false);

    static volatile bool _isOn;
    static volatile bool _isLost;
    static Thread? _keeper;
    static nint _device;
    static nint _context;

    /// <summary>The time between two attempts to open a missing device.</summary>
    public static TimeSpan RetryAfter { get; set; } = TimeSpan.FromSeconds(3);

    public static bool HasDevice => _device != 0;

    /// <summary>True while the device is gone, for example unplugged. Its sounds stand still until there is another device.</summary>
    public static bool IsLost => _isLost;

    /// <summary>Allows sound. The first clip that loads opens the device, on another thread, because opening it can take long.</summary>
    public static void SwitchOn() => _isOn = true;

    /// <summary>Uses no real device. Instead, Record fills a span with what a player would hear, in two channels.</summary>
    public static void SwitchToRecording(int rate)
    {
        int[] wishes =
        [
            OpenAl.Channels, OpenAl.Stereo, OpenAl.SampleType, OpenAl.Float, OpenAl.Frequency, rate, OpenAl.Limiter, 0, 0,
        ];
        if (!Use(OpenAl.OpenLoopback(0), wishes))
            throw new InvalidOperationException("The sound library can't record.");
        AudioClip.GiveAllToSpeaker();
    }

    public static void Record(Span<float> samples)
    {
        FillStreams();
        fixed (float* target = samples)
            OpenAl.Render(_device, target, samples.Length / 2);
    }

    /// <summary>Closes the device. Until SwitchOn is called, loading a clip doesn't open it again.</summary>
    public static void SwitchOff()
    {
        _isOn = false;
        Called.Set();
        _keeper?.Join();
        FillStreams();
        lock (Gate)
        {
            if (_device != 0)
            {
                OpenAl.UseContext(0);
                OpenAl.DestroyContext(_context);
                OpenAl.CloseDevice(_device);
            }
            (_keeper, _device, _isLost) = (null, 0, false);
        }
    }

    /// <summary>
    /// Copies the samples to the device, and returns the id of the buffer that holds them; 0 if there is no device. Thread-safe.
    /// </summary>
    public static uint Keep(ReadOnlySpan<short> samples, int channels, int rate)
    {
        lock (Gate)
        {
            if (!IsOpen())
                return 0;
            var buffer = OpenAl.NewBuffer();
            OpenAl.Fill(buffer, samples, channels, rate);
            return buffer;
        }
    }

    /// <summary>
    /// Whether there is a sound device. The first call opens it, which can take long, so don't call this on the main thread.
    /// </summary>
    public static bool IsOpen()
    {
        lock (Gate)
        {
            if (_isOn && _device == 0 && _keeper is null)
            {
                NativeLog.Hush("libasound.so.2", "snd_lib_error_set_handler");
                if (!Open())
                    Log.Warning("No sound device could be opened, so the game is silent until there is one.");
                _keeper = new Thread(WatchOver) { IsBackground = true, Name = "Sound" };
                _keeper.Start();
            }
            return _device != 0;
        }
    }

    public static void Feed(StreamedPlayback stream)
    {
        lock (Streams)
            Streams.Add(stream);
        Called.Set();
    }

    static void WatchOver()
    {
        for (var lastTry = TimeSpan.Zero; _isOn; Called.WaitOne(WakeMilliseconds))
        {
            FillStreams();
            var now = TimeSpan.FromMilliseconds(Environment.TickCount64);
            if (_device != 0 && !_isLost && !OpenAl.Get(_device, OpenAl.IsConnected))
            {
                _isLost = true;
                Log.Warning("The sound device is gone, so the game is silent until there is another one.");
            }
            if ((_device != 0 && !_isLost) || now - lastTry < RetryAfter)
                continue;

            lastTry = now;
            var isBack = _isLost ? OpenAl.Reopen(_device) : Open();
            if (!isBack)
                continue;
            _isLost = false;
            Log.Info("There is a sound device again.");
            MainThread.Post(AudioClip.GiveAllToSpeaker);
        }
    }

    static void FillStreams()
    {
        for (var i = 0; Find(i) is { } stream; i++)
        {
            if (stream.Fill())
                continue;
            lock (Streams)
                Streams.RemoveAt(i--);
        }

        static StreamedPlayback? Find(int index)
        {
            lock (Streams)
                return index < Streams.Count ? Streams[index] : null;
        }
    }

    static bool Open() => Use(OpenAl.OpenDevice(0), [0]);

    static bool Use(nint device, ReadOnlySpan<int> wishes)
    {
        if (device == 0)
            return false;
        fixed (int* list = wishes)
            _context = OpenAl.CreateContext(device, list);
        if (_context == 0)
        {
            OpenAl.CloseDevice(device);
            return false;
        }

        OpenAl.UseContext(_context);
        OpenAl.Disable(OpenAl.StopOnDisconnect);
        _device = device;
        return true;
    }
}
