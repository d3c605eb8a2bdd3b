/*
 * Tests time taken from a network server, and the vibration motor, without leaving the machine.
 * TimeServer answers NTP requests on the loopback address with a time that a test can change while
 * it runs, and Entry gives the client its address. The main test moves the device's clock, the
 * server's clock and the application's focus separately to show which of them affects scheduled
 * actions and lives. Motor records the pulses that reach the device.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Zentro;
using ZMatchThree.Meta;

namespace Gemtide.Game.Tests.Kit;

public sealed class TimeTests
{
    /// <summary>
    /// NTP counts seconds from the start of 1900, not from 1970.
    /// </summary>
    const uint NewYear2024 = 3_913_056_000;

    /// <summary>
    /// The 32-bit count starts again on 2036-02-07 at 06:28:16, so a small value such as 60 belongs
    /// to the next era. Refused are a zero time, a first byte that marks a client's packet (0x1B)
    /// instead of a server's (0x1C), and an answer shorter than 48 bytes.
    /// </summary>
    [Theory]
    [InlineData(0x1C, NewYear2024, 48, "2024-01-01 00:00:00.500")]
    [InlineData(0x1C, 60, 48, "2036-02-07 06:29:16.500")]
    [InlineData(0x1C, 0, 48, null)]
    [InlineData(0x1B, NewYear2024, 48, null)]
    [InlineData(0x1C, NewYear2024, 44, null)]
    public void Only_a_whole_answer_of_a_server_tells_the_time(byte first, uint seconds, int length, string? time)
    {
        using var host = new TestHost();
        using var server = new TimeServer { First = first, Seconds = seconds, Length = length };
        Assert.Equal(time, server.Entry.GetTime()?.ToString("yyyy-MM-dd HH:mm:ss.fff"));
    }

    [Fact]
    public void Setting_the_devices_clock_moves_neither_the_trusted_time_nor_the_lives() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        using var server = new TimeServer { Seconds = 0 };
        var (time, lives, ran) = (new TrueTime { servers = [new(), server.Entry] }, new LifeSystem(), "");
        Integration.storage.items.Add(time);
        time.Initialize();
        // Both the outer action and the one it schedules while running are already due, so both
        // must run as soon as the time is known, and only once.
        time.Schedule(() => time.Schedule(() => ran += "past ", DateTime.MinValue), DateTime.MinValue);
        time.Schedule(() => ran += "later", new DateTime(2024, 1, 1, 0, 20, 0));
        lives.LockLife();
        lives.BurnLife();
        host.Pass(19);
        // The server answers with zero, which is no valid time, so the time stays unknown and the
        // failure is logged once in spite of repeated attempts.
        Assert.Throws<InvalidOperationException>(() => time.UTCNow);
        Assert.Single(host.Log, "All NTP servers are not avaliable");

        server.Seconds = NewYear2024;
        host.Pass(3);
        Assert.InRange(time.UTCNow.TimeOfDay.TotalSeconds, 2, 3);
        foreach (var hours in new[] { 5, -9 })
        {
            host.Clock.Advance(TimeSpan.FromHours(hours));
            host.Step(5);
            // Five hours forward would be enough to refill the burned life if the device's clock
            // counted; it stays at 4.
            Assert.Equal((new DateTime(2024, 1, 1), 0, 4), (time.UTCNow.Date, time.UTCNow.Hour, lives.data.count));
        }

        Assert.Equal("past ", ran);
        server.Seconds += 30 * 60;
        host.Clock.Advance(TimeSpan.FromHours(9));
        host.Step(5);
        // Regaining focus drops the known time and asks the server again. Its clock is now past
        // 00:20, so the later action runs and the fifth life returns.
        host.Focus(true);
        Assert.False(time.HasTime);
        host.Pass(2);
        Assert.Equal(("past later", 5), (ran, lives.data.count));
    });

    [Fact]
    public void Overlapping_pulses_merge_and_the_switch_silences_them() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var motor = new Motor();
        Vibrator.vibrator = motor;
        Vibrator.Vibrate();
        Vibrator.VibrateWithPower(1);
        host.Step(3);
        Vibrator.Vibrate();
        host.Pass(1);

        var settings = GameSettings.Instance!.GetModule<VibratorSettings>();
        settings.SetVibeEnable(false);
        Vibrator.Vibrate();
        Vibrator.EngineVibrate();
        settings.SetVibeEnable(true);
        host.Pass(1);
        VibratorUtils.VibrateWithPower(1);
        Vibrator.EngineVibrate();
        // The second pulse only extends the first, by an amount that depends on the time already
        // passed, so it is compared with itself here and bounded by a range below.
        Assert.Equal([100, motor[1], 300, 20, 500], motor);
        Assert.InRange(motor[1], 15, 50);
    });

    /// <summary>
    /// Keeps durations in the order of the calls; a Cancel would show up as an extra 0.
    /// </summary>
    sealed class Motor : List<long>, IVibratorService
    {
        public void Vibrate(long milliseconds) => Add(milliseconds);

        public void Cancel() => Add(0);
    }

    sealed class TimeServer : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system choose a free port, which Entry reads back from the socket.
        /// </summary>
        readonly UdpClient _socket = new(new IPEndPoint(IPAddress.Loopback, 0));

        public TimeServer() => Task.Run(Serve);

        public byte First { get; init; } = 0x1C;
        public int Length { get; init; } = 48;
        public uint Seconds { get; set; }

        public TrueTime.NTPServer Entry => new() { URL = "127.0.0.1", Port = ((IPEndPoint)_socket.Client.LocalEndPoint!).Port };

        public void Dispose() => _socket.Dispose();

        /// <summary>
        /// Sends each request back as the answer, with a new first byte and a transmit time at
        /// offset 40: whole seconds in the upper half, and 1u &lt;&lt; 31 in the lower, which is
        /// half a second. A Length of 44 cuts that time in two. The properties are read per
        /// request, so a change to Seconds applies to the next answer.
        /// </summary>
        async Task Serve()
        {
            while (await _socket.ReceiveAsync() is { Buffer: [0x1B, ..] packet } request)
            {
                packet[0] = First;
                BinaryPrimitives.WriteUInt64BigEndian(packet.AsSpan(40), Seconds == 0 ? 0 : (ulong)Seconds << 32 | 1u << 31);
                await _socket.SendAsync(packet, Length, request.RemoteEndPoint);
            }
        }
    }
}
