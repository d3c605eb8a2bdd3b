/*
 * Drives scrolling lists by finger and wheel in a hosted scene and checks which rows they show and
 * where. Make builds the newer list from a template, Row writes its number into the body it is
 * given, and NumberOf reads that number back, so a view on screen can be matched with its item.
 * The older list is checked through NumberView, which names its object after the item shown.
 */
using Zentro;
using Zentro.Store;
using static Zentro.ScrollTrack;

namespace Gemtide.Game.Tests.Kit;

public sealed class VirtualizedScrollTests
{
    const int Count = 10_000;

    /// <summary>
    /// The pair (x, y) points the way the row numbers grow on screen, so one set of sums serves all
    /// four directions.
    /// </summary>
    [Theory]
    [InlineData(Direction.LeftToRight, 1, 0)]
    [InlineData(Direction.RightToLeft, -1, 0)]
    [InlineData(Direction.BottomToTop, 0, 1)]
    [InlineData(Direction.TopToBottom, 0, -1)]
    public void A_long_list_holds_only_the_rows_in_view(Direction direction, int x, int y) => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var (list, onward) = (Make(host, direction), new Vector2(x, y));
        // A row is 64 long in a vertical list and 860 in a horizontal one.
        var (size, middle) = (x == 0 ? 64 : 860, host.PixelOf(list.Object));
        list.SetList(Enumerable.Range(0, Count).Select(number => new Row(number)));
        AssertPlaces();
        Assert.Equal(0, Shown().Min(NumberOf));

        // The list follows the finger exactly, and stays where it is if the finger has stopped before it is lifted.
        host.Press(middle + onward * 400);
        host.Move(middle - onward * 400);
        host.Pass(0.3f);
        host.Release();
        host.Pass(1);
        Assert.Equal(800, list.position, 0.1);
        AssertPlaces();

        list.CenterTo<Row>(row => row.Number == 7000, 0.5f);
        host.Pass(0.6f);
        Assert.Equal(0, Vector2.Distance(middle, host.PixelOf(Shown().Single(view => NumberOf(view) == 7000).Object)), 1.0);
        AssertPlaces();

        // A list that is dragged beyond its end springs back.
        list.CenterTo<Row>(row => row.Number == Count - 1, 0);
        var end = list.position;
        host.Drag(middle + onward * 200, middle - onward * 200);
        Assert.True(list.position > end + 100);
        host.Pass(3);
        Assert.Equal((end, Count - 1), (list.position, Shown().Max(NumberOf)));
        // This counts bodies in the whole scene. For rows of 64 the limit is 2 * (15 + 2) = 34, so
        // bodies must not pile up while 10,000 items are scrolled.
        Assert.InRange(Scene.FindAll<StoreGoodButton>().Count, 1, 2 * (1000 / size + 2));

        list.SetList<Row>(null);
        host.Drag(middle, middle - onward * 200);
        Assert.Equal((0, 0), (Shown().Count, list.position));
        Assert.Empty(host.Errors);

        List<StoreGoodButton> Shown() => list.GetAllInChildren<StoreGoodButton>();

        // Positions are measured from the middle of the view: row 0 of a vertical list at position
        // 0 has its centre at 20 + 32 - 500 = -448. The count leaves room for rows cut by the
        // edges, so 1000 / 74 allows 13 to 15.
        void AssertPlaces()
        {
            Assert.InRange(Shown().Count, 1000 / (size + 10), 1000 / (size + 10) + 2);
            foreach (var view in Shown())
            {
                var along = 20 + NumberOf(view) * (size + 10) + size / 2 - list.position - 500;
                Assert.Equal(0, Vector2.Distance(middle + onward * along, host.PixelOf(view.Object)), 1.5);
            }
        }
    });

    [Fact]
    public void The_older_list_reuses_copies_of_its_child() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var holder = new SceneObject("list", host.Find("canvas").Transform);
        holder.Rect.Size = new Vector2(450);
        holder.Add<Image>();
        new SceneObject("row", holder.Transform).Add<NumberView>();
        holder.Add<VirtualizedScrollLegacy>().orientation = Direction.TopToBottom;

        host.Wheel("list", -1000);
        var shown = holder.Transform.Children.Where(row => row.Object.ActiveSelf).Select(row => row.Name);
        Assert.Equal(["495", "496", "497", "498", "499"], shown.Order());
        // Five children are active at the end of the 500 items, so one or two inactive ones may
        // remain.
        Assert.InRange(holder.Transform.ChildCount, 6, 7);
    });

    static int NumberOf(StoreGoodButton view) => int.Parse(view.title!.Text);

    /// <summary>
    /// AssertPlaces repeats the view size, spacing and padding as plain numbers, so change them
    /// together.
    /// </summary>
    static VirtualizedScroll Make(TestHost host, Direction direction) => Written.Template($"""
        <object rect="center 0 0 1000 1000">
          <Image /><RectMask /><VirtualizedScroll orientation="{direction}" friction="4" spacing="10" padding="20" />
        </object>
        """).Instantiate(host.Find("canvas").Transform).Get<VirtualizedScroll>()!;

    sealed record Row(int Number) : IVirtualizedScrollItem
    {
        public string GetBodyPrefabName() => "StoreHeading";

        public void SetupBody(VirtualizedScrollItemBody body) => ((StoreGoodButton)body).title!.Text = $"{Number}";
    }

    sealed class NumberView : VirtualizedScrollItem<string>
    {
        public override IList<string> SourceProvider() => [.. Enumerable.Range(0, 500).Select(number => $"{number}")];

        public override void UpdateInfo(string info) => Name = info;
    }
}
