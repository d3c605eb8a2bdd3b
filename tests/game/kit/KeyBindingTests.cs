/*
 * Checks key bindings from the pressed key to the handler's call, in a launched KitHost.
 */
using Zentro;
using static Zentro.ZInput;

namespace Gemtide.Game.Tests.Kit;

public sealed class KeyBindingTests
{
    [Fact]
    public void A_bound_key_reports_its_states_and_a_handler_may_unbind_it() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        List<string> trace = [];
        const ButtonState all = ButtonState.Down | ButtonState.Hold | ButtonState.Up;
        var jump = new ZInput.Button(Key.Space, all) { onClick = state => trace.Add($"{state}") };
        AddButton(jump);
        // Adding the same button twice must not double its reports.
        AddButton(jump);
        // Bound to Up only, so pressing Escape does nothing yet. Its release unbinds Space while
        // the bindings are being handled, and the last press of Space stays silent.
        AddButton(new ZInput.Button(Key.Escape, ButtonState.Up) { onClick = _ => ClearButton(Key.Space) });
        // Has no key of its own, so keyboard input must never trigger it.
        AddButton(new ZInput.Button(GamepadButton.Start, 0, all) { onClick = _ => trace.Add("pad") });

        host.Key(Key.Space, true);
        host.Key(Key.Space, true);
        host.Key(Key.Space, false);
        host.Key(Key.Escape, true);
        host.Key(Key.Escape, false);
        host.Key(Key.Space, true);
        Assert.Equal(["Down, Hold", "Hold", "Up"], trace);
        Assert.Empty(host.Errors);
    });
}
