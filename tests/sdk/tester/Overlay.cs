using Pelagon.TesterGUI;

namespace Pelagon.Tests;

/// <summary>Uses the tester overlay with taps and drags, like a tester.</summary>
static class Overlay
{
    public static TesterGUIService Service => Core.GetService<TesterGUIService>()!;

    extension(TestHost host)
    {
        public string Status => host.Find("statusBar").GetInChildren<Label>()!.Text;

        /// <summary>The console's rows that are in view, from the top.</summary>
        public Label[] Rows => [.. host.Find("frame/list").GetAllInChildren<Label>().Where(row => row.IsActiveAndEnabled).Reverse()];

        public void Open(params string[] foldouts)
        {
            Service.Show();
            host.Step(2);
            foreach (var name in foldouts.Where(name => !host.Find(name).Get<Foldout>()!.IsOpen))
                host.Use($"{name}/header");
        }

        /// <summary>Scrolls until the control is in view, and taps it.</summary>
        public void Use(string name)
        {
            host.Find(name).GetInParent<ScrollView>()?.ScrollTo(host.Find(name).Rect);
            host.Tap(name);
            host.Step(2);
        }

        public void Slide(string name, float share)
        {
            var track = host.Find($"{name}/track");
            track.GetInParent<ScrollView>()?.ScrollTo(track.Rect);
            var area = track.Rect.WorldArea;
            host.Drag(host.PixelOf(track), Camera.Main!.WorldToScreen(new Vector3(area.X + share * area.Width, area.Center.Y, 0)));
            host.Step(2);
        }
    }
}
