/*
 * Checks spaces, the worlds that own entities, a clock and routines, together with the cameras,
 * touches, physics and pooled views around them. Most tests create a KitHost, open a World through
 * Show, which waits until loading is over, put entities in with Add and then step the host. Walker
 * moves one unit per update, so its X position counts the updates it received. Fence, Viewer and
 * PhysicsWatcher supply fixed limits or record what they are told. Most tests run inside
 * Isolated.Run, and many end by checking that the host logged no errors.
 */
using System.Collections;
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class SpaceTests
{
    const string Body = "ComposedText";

    [Fact]
    public void Items_move_once_a_frame_by_the_spaces_clock_and_their_bodies_follow_at_once() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var space = Show(host);
        var (flyer, walker) = (Add(space, new SpacePhysicalItem { bodyName = "SpaceCamera" }), Add(space, new Walker()));
        flyer.velocity = new Vector2(6, 0);
        space.SetTimeScale(0.5f);

        host.Step(20);
        // 20 frames of 1/60 second at half speed and velocity 6 give 20 / 60 * 0.5 * 6 = 1.
        Assert.Equal(1, flyer.position.X, 0.001);
        // The walker counts frames, not seconds, so the time scale does not slow it. Its body has
        // the new position in the same frame.
        Assert.Equal(new Vector3(20, 0, 0), walker.body!.Transform.LocalPosition);

        space.Pause();
        host.Pass(0.1f);
        // A pause slows the clock gradually. It is still changing after 0.1 seconds and has
        // settled after 5 more.
        Assert.True(space.TimeScaleChanging);
        host.Pass(5);
        var rest = flyer.position;
        // Running a paused space for 30 frames must allocate nothing and leave the flyer where it
        // came to rest.
        Assert.Equal(0, TestHost.Garbage(() => host.Step(30)));
        Assert.Equal((rest, false), (flyer.position, space.TimeScaleChanging));

        // All spaces share the clock of the physics, which the paused space has stopped. The next space must start it again.
        space.Destroy();
        Show(host).Unpause();
        host.Step();
        Assert.Equal(1, Physics2DJob.TimeScale);
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void Hiding_and_destroying_a_space_reach_its_entities_and_routines() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var offered = 0;
        // Registered before any World exists. It takes the first one and then stops listening, so
        // the second World shown at the end leaves the count at 1.
        Space.BlindCatchSpace<World>(_ => offered++);
        var space = Show(host);
        var (walker, sleeper) = (Add(space, new Walker()), Add(space, new Walker()));
        // Switched off by its own flag, which must survive the space being hidden and shown again.
        sleeper.enabled = false;

        Space.Hide(typeof(World));
        host.Step(3);
        Assert.Equal((false, 0f), (walker.enabled, walker.position.X));
        // Hiding keeps the space alive, so showing it returns the same instance. After Destroy a
        // new one is made.
        Assert.Same(space, Show(host));
        Assert.Equal((true, false), (walker.enabled, sleeper.enabled));

        // The body is kept in a local so that it can still be examined after its walker is killed.
        var (kills, body, waiting) = (0, walker.body!, space.time.Wait(99).Run(space.coroutine));
        walker.onKill += () => kills++;
        // Calls Kill again from within the kill. The handlers must not run a second time, so kills
        // stays at 1.
        walker.onKill += walker.Kill;
        space.Destroy();
        host.Step();
        // The killed walker converts to false, and the 99 second wait counts as complete once its
        // space is gone.
        Assert.Equal((1, false, true, true), (kills, (bool)walker, body.IsDestroyed, waiting.isComplete));
        Assert.NotSame(space, Show(host));
        Assert.Equal(1, offered);
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void Updates_go_on_when_items_are_added_killed_or_fail_during_them() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var space = Show(host);
        var (first, victim, last, newcomer) = (Add(space, new Walker()), Add(space, new Walker()), Add(space, new Walker()), new Walker());
        // Runs in the middle of the first update: it removes an item whose turn is still to come,
        // adds another, and then fails.
        first.Once = () =>
        {
            victim.Kill();
            space.AddItem(newcomer);
            throw new InvalidOperationException();
        };

        host.Step(2);
        // The victim never gets its turn, the failure does not keep last from moving, and the
        // newcomer starts in the following frame, so it has one step fewer.
        Assert.Equal([2, 0, 2, 1], new[] { first, victim, last, newcomer }.Select(walker => walker.position.X));
        // One error for two frames, because a Walker clears Once before calling it.
        Assert.Single(host.Errors);
    });

    [Fact]
    public void A_killed_view_is_used_again_even_if_it_was_renamed() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var (before, after) = (new LiveContext("before"), new LiveContext("after"));
        var view = AssetManager.Emit<ContextedBehaviour>(Body, before)!;
        var sibling = AssetManager.Emit(view, before)!;
        view.Name = "renamed";
        view.Kill();
        // A second kill must not put the view in reserve twice, or the two Emit calls below could
        // return the same object.
        view.Kill();
        // The killed view has left its context, where only the sibling remains.
        Assert.Equal((false, sibling), (view.active, Assert.Single(before.all)));

        Assert.Same(view, AssetManager.Emit<ContextedBehaviour>(Body, after));
        Assert.Equal((true, null, after), (view.active, view.Transform.Parent, view.context));
        Assert.NotSame(view, AssetManager.Emit<ContextedBehaviour>(Body, after));
        // The sibling was emitted from a view and not by name, yet it counts as having the same
        // original as both new views.
        Assert.Equal(2, after.Count<ContextedBehaviour>(original: sibling));

        var template = AssetManager.GetPrefab<ContextedBehaviour>(Body)!;
        Reserve.Prepare(template, 3);
        // Requests do not add up: after asking for 3 and then 2, the reserve holds 3.
        Reserve.Prepare(template, 2);
        host.Step(9);
        Assert.Equal(3, Reserve.AllByReference(template).Count());

        Assert.Null(AssetManager.Emit<SpaceObject>("no such template"));
        Assert.Contains("The prefab is not found in the storage", Assert.Single(host.Errors));
    });

    [Fact]
    public void Touches_reach_the_world_unless_the_interface_or_a_pause_is_in_the_way() => Isolated.Run(() =>
    {
        Image cover = null!;
        // The cover is made while the canvas is being set up, and the tap finds it by name.
        using var host = new KitHost(canvas => (cover = new SceneObject("cover", canvas).Add<Image>()).Rect.Size = new Vector2(200));
        var space = Show(host);
        // With movement off, the first presses cannot drag the camera and shift the pixel computed
        // below.
        var (hand, camera) = (Add(space, new CameraOperator { allowToMove = false }), Add(space, new SpaceCamera()));
        List<string> trace = [];
        hand.controls.onTouchBegin += _ => trace.Add("begin");
        hand.controls.onTouchEnd += touch => trace.Add(touch.IsCanceled ? "cancel" : "end");
        foreach (var x in new[] { 2f, 2.5f })
        {
            var target = new SceneObject("target").Transform;
            target.Position = new Vector3(x, 0, 0);
            space.clickables.Set(new TransformClickable(target) { onClick = _ => trace.Add($"click {x}") });
        }
        // The point 2.4 is 0.1 from the second target and 0.4 from the first, so only the nearer
        // one may be clicked.
        var pixel = Camera.Main!.WorldToScreen(new Vector3(2.4f, 0, 0));
        host.Pass(0.3f);

        host.Tap("cover");
        host.Tap(pixel);
        // Two taps but one begin and one end: the tap on the cover never reached the world.
        Assert.Equal(["begin", "end", "click 2.5"], trace);

        trace.Clear();
        host.Press(pixel);
        // Losing focus during a press cancels the touch and does not end it normally.
        host.Focus(false);
        Assert.Equal(["begin", "cancel"], trace);

        trace.Clear();
        host.Press(pixel);
        // Taking control away during a press cancels it too, and the later release adds nothing.
        hand.allowToControl = false;
        host.Release();
        hand.allowToControl = hand.allowToMove = true;
        host.Pass(0.3f);
        host.Press(pixel);
        host.Move(pixel - new Vector2(192, 0));
        // The last press has no end because the finger is still down. Dragging it 192 pixels left
        // moves the camera one unit right.
        Assert.Equal(["begin", "cancel", "begin"], trace);
        Assert.Equal(1, camera.camera!.Transform.Position.X, 0.001);
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void A_context_offers_present_and_later_objects_until_one_is_accepted()
    {
        var context = new LiveContext("test");
        var (early, refused, wanted) = (new Walker(), new Walker(), new Walker());
        List<Walker> offered = [];
        context.Add(early);
        // Objects already present are offered during this call. Later ones are offered as they are
        // added, until the callback returns true.
        var waiting = context.Catch<Walker>(walker =>
        {
            offered.Add(walker);
            return walker == wanted;
        })!;

        // Not a Walker, so it must not be offered.
        context.Add(new GameEntity());
        context.Add(refused);
        // True means still waiting. Once wanted is accepted the wait ends, and the Walker added
        // after it is never offered.
        Assert.True(waiting.MoveNext());
        context.Add(wanted);
        context.Add(new Walker());
        Assert.False(waiting.MoveNext());
        Assert.Equal([early, refused, wanted], offered);
        // This callback cannot refuse. A Walker is already present, so nothing is left to wait for
        // and the result is null.
        Assert.Null(context.Catch<Walker>(_ => { }));
    }

    [Fact]
    public void The_camera_follows_beyond_its_dead_zone_and_items_hear_when_they_leave_its_view() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var space = Show(host);
        var (hero, tree) = (Add(space, new SpacePhysicalItem { position = new(0.15f, 0) }), Add(space, new Scenery()));
        var camera = Add(space, new Viewer { target = hero });
        host.Step();
        // A target 0.15 away lies within the dead zone and does not move the camera.
        Assert.Equal(Vector2.Zero, camera.position);

        hero.position = Vector2.UnitX;
        host.Step();
        // The expected move is 0.04, a small part of the distance of 1, because smoothing is still
        // on.
        Assert.Equal(0.8f * 3 / 60, camera.camera!.Transform.Position.X, 0.0001);

        // The tree disappears when the camera is more than 12 away, and comes back when it is less than 11 away.
        camera.smooth = 0;
        // The distance 11.5 occurs twice with different results: the tree stays visible on the way
        // out and stays hidden on the way back until 10.5.
        foreach (var (x, visible) in new[] { (11.5f, true), (12.5f, false), (11.5f, false), (10.5f, true) })
        {
            hero.position = new Vector2(x, 0);
            host.Pass(0.1f);
            Assert.Equal(visible, tree.isVisible);
        }
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void A_flung_camera_overshoots_its_limit_a_little_and_comes_to_rest_within_it() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var space = Show(host);
        var camera = Add(space, new SpaceCamera());
        var hand = Add(space, new CameraOperator { limiter = new Fence(), velocity = new Vector2(30, 0) });
        var farthest = 0f;
        // Records the peak, since the final position alone would not show the overshoot.
        camera.onMove += place => farthest = MathF.Max(farthest, place.X);
        host.Pass(6);

        // The fence is at 5 and the overshoot is cut off 2 beyond it, so the peak is exactly 7.
        Assert.Equal((Fence.Reach + 2, Vector2.Zero), (farthest, hand.velocity));
        Assert.InRange(camera.position.X, -Fence.Reach, Fence.Reach);
        // The view settles on the size that the fence names as its zoom target.
        Assert.Equal(3, camera.viewSizeVertical, 0.01);
    });

    [Fact]
    public void Wheel_keys_and_two_fingers_zoom_and_a_turned_camera_straightens_when_let_go() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var space = Show(host);
        var (camera, hand) = (Add(space, new SpaceCamera()), Add(space, new CameraOperator()));
        host.Pass(0.3f);
        host.Wheel("canvas", 2);
        host.Key(Key.Minus, true);
        host.Step(59);
        host.Key(Key.Minus, false);
        Assert.Equal(6, camera.viewSizeVertical, 0.001);

        var centre = new Vector2(300, 500);
        // Remembers the world point midway between the fingers, which the pinch must keep under
        // the same pixel.
        var (under, fingers) = (Camera.Main!.ScreenToWorld(centre), new List<TouchData> { new(), new() });
        fingers[1].beginTime = Time.Now;
        Spread(new Vector2(100, 0));
        host.Step();
        Spread(new Vector2(0, 200));
        // The fingers go from 200 to 400 pixels apart, which halves the view from 6 to 3, and
        // their line makes a quarter turn. Adding 360 before the remainder turns a negative angle
        // into its positive equal.
        Assert.Equal((3, 270), (MathF.Round(camera.viewSizeVertical, 3), MathF.Round(Camera.Main.Transform.Angle + 360) % 360));
        Assert.Equal(0, Vector3.Distance(under, Camera.Main.ScreenToWorld(centre)), 0.001);

        hand.OnReleaseControl();
        host.Pass(0.3f);
        Assert.Equal(0, camera.direction);
        // If no picture is returned the pair is (0, 0), so the assertion fails without a null
        // reference exception.
        Assert.Equal((30, 20), camera.TakePicture(30, 20) is { } picture ? (picture.Width, picture.Height) : default);

        void Spread(Vector2 reach)
        {
            // Places the fingers on either side of the centre. The right side of each tuple is
            // evaluated before anything is assigned, so the deltas use the previous positions.
            foreach (var (finger, pixel) in fingers.Zip([centre - reach, centre + reach]))
            {
                var world = hand.controls.ScreenToWorldPosition(pixel);
                (finger.deltaScreenPosition, finger.currentScreenPosition) = (pixel - finger.currentScreenPosition, pixel);
                (finger.deltaWorldPosition, finger.currentWorldPosition) = (world - finger.currentWorldPosition, world);
            }

            hand.Control(fingers);
        }
    });

    [Fact]
    public void Physics_stepped_by_the_kit_follow_the_spaces_clock_and_report_each_kind_of_contact() => Isolated.Run(() =>
    {
        // Switched off before the host is created, so that the kit does the physics steps and
        // tells the watcher about them.
        Physics2D.AutoSimulation = false;
        using var host = new KitHost();
        var space = Show(host);
        List<string> trace = [];
        // Place makes static bodies. The ball alone is then released, without gravity, towards the
        // gate at 2 and the wall at 6.
        var (ball, watcher) = (Place("ball", 0), new PhysicsWatcher());
        (ball.IsStatic, ball.GravityScale, ball.Velocity) = (false, 0, new Vector2(4, 0));
        Place("gate", 2).IsTrigger = true;
        Place("wall", 6);
        ball.Object.Add<Trigger2DEvent>().onEvent = (other, phase) => trace.Add($"{other.Name} {phase}");
        ball.Object.Add<Collision2DEvent>().onEnter = collision => trace.Add($"hit {collision.Other.Name}");
        space.Subscribe(watcher);
        space.SetTimeScale(0.5f);

        host.Pass(3);
        Assert.Equal(["gate Enter", "gate Stay", "gate Exit", "hit wall"], trace.Distinct());
        // Three seconds are 180 steps, but at half speed they add up to 1.5 seconds of simulated
        // time.
        Assert.Equal((1.5f, 180), (MathF.Round(watcher.Seconds, 3), watcher.Steps));
        Assert.True(ball.Velocity.X < 0);

        // The engine has no physics in three dimensions, so the test reports the contact itself.
        trace.Clear();
        ball.Object.Add<Trigger3DEvent>().onExit = other => trace.Add($"left {other.Name}");
        ball.Object.Add<Collision3DEvent>().onExit = _ => trace.Add("bounced");
        // The same trigger contact goes to both relays. The collision relay must ignore it, so
        // "bounced" is not expected.
        foreach (var relay in ball.Object.GetAll<IContact3D>())
            relay.OnContact(new Collision3D(ball, default, default), ContactPhase.Exit, isTrigger: true);
        Assert.Equal(["left ball"], trace);

        static Body2D Place(string name, float x)
        {
            var body = new SceneObject(name).Add<Body2D>();
            (body.Transform.Position, body.IsStatic) = (new Vector3(x, 0, 0), true);
            return body;
        }
    });

    [Fact]
    public void A_hit_buffer_has_one_user_at_a_time_and_the_smallest_that_fits_is_taken_first()
    {
        var (large, small) = (Raycast2DHitBuffer.Get(9, out _)!, Raycast2DHitBuffer.Get(4, out _)!);
        // The small buffer is returned twice, which must not make it available twice.
        foreach (var buffer in new[] { large, small, small })
            buffer.Dispose();

        // Nothing is returned between these requests, so they use up the 4 and then the 9, after
        // which a new buffer of 3 is made. Size 0 gives null.
        Assert.Equal([4, 9, 3, null], new[] { 3, 3, 3, 0 }.Select(size => Raycast2DHitBuffer.Get(size, out _)?.Size).ToArray());
    }

    [Fact]
    public void A_space_is_shown_hidden_and_ended_with_the_object_that_links_to_it() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        // Makes the World type known, so that the class name in the template can be resolved.
        Types.Register(typeof(World).Assembly);
        var link = Written.Template($"""<object><SpaceLink><spaceType className="{typeof(World)}" /></SpaceLink></object>""")
            .Instantiate(null);

        // The link is switched off while its space is still loading.
        link.SetActive(false);
        // Nine frames outlast the loading of a World. The space must arrive switched off, because
        // its link is off by then.
        host.Step(9);
        var space = Assert.Single(Space.all);
        Assert.False(space.enabled);

        link.SetActive(true);
        Assert.True(space.enabled);
        link.Destroy();
        host.Step();
        Assert.Empty(Space.all);
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void Bodies_follow_turning_and_linked_items_until_a_page_pauses_the_space() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        Types.Register(typeof(World).Assembly);
        var space = Show(host);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 1);
        // The clone is what enters the space, so body name and rotation must survive the copying.
        var die = Add(space, new SpacePhysicalItem3D { bodyName = "SpaceCamera", rotation = turn }.Clone());
        var (follower, leader) = (Add(space, new SpacePhysicalItemLinked()), Add(space, new Walker()));
        follower.Link(leader);
        die.velocity = new Vector3(0, 0, 6);
        host.Step(10);
        Assert.Equal(1, die.body!.Transform.LocalPosition.Z, 0.001);
        // The dot product of two equal unit quaternions is 1.
        Assert.Equal(1, Quaternion.Dot(turn, die.body.Transform.LocalRotation), 0.001);
        // The follower was added before its leader and still ends the frame level with it.
        Assert.Equal((10, 10), (leader.position.X, follower.position.X));

        new Page { extensions = [new SpacePausePageExtension { spaceType = typeof(World).FullName, pause = true }] }.Clone().Show();
        // Gives the gradual pause time to bring the scale down to 0.
        host.Pass(2);
        Assert.Equal(0, space.time.Scale);
        Assert.Empty(host.Errors);
    });

    static World Show(TestHost host)
    {
        Space.Show<World>();
        // The pattern needs exactly one space in the list, and an enabled one. If another space
        // were left over, the wait would not be satisfied.
        host.Until(() => Space.all is [{ enabled: true }]);
        return (World)Space.all[0];
    }

    static T Add<T>(Space space, T entity) where T : GameEntity
    {
        space.AddItem(entity);
        return entity;
    }

    public sealed class World : Space
    {
        /// <summary>
        /// Loading takes a few frames, so a World is not ready straight after Space.Show.
        /// </summary>
        public override IEnumerator Complete() => new SkipFrames(3);
    }

    sealed class PhysicsWatcher : IPhysic2DSimulated
    {
        public float Seconds { get; private set; }
        public int Steps { get; private set; }

        public void BeforeSimulatePhysic2D(float deltaTime) => Seconds += deltaTime;

        public void AfterSimulatePhysic2D() => Steps++;
    }

    sealed class Scenery : SpacePhysicalItem, IVisibilitySpecified;

    sealed class Viewer : SpaceCamera, IVisibilitySpecifiedCamera
    {
        public float viewSize => 9;
    }

    sealed class Fence : CameraOperatorLimiter
    {
        public const float Reach = 5;

        /// <summary>
        /// Stores the clamped point and returns whether it differs. With an allowed offset of 2, X
        /// = 8 gives 7 and true, while X = 6 stays 6 and gives false.
        /// </summary>
        public override bool CropPosition(Vector2 position, out Vector2 cropped, Vector2 viewSize, float allowedOffset) =>
            (cropped = Within(position, Reach + allowedOffset)) != position;

        /// <summary>
        /// The overshoot with its sign: X = 6 gives 1, and a point within the fence gives zero.
        /// </summary>
        public override Vector2 GetOffset(Vector2 position, Vector2 viewSize) => position - Within(position, Reach);

        public override float CropZoom(float zoom) => zoom;

        public override float GetZoomTarget(float zoom) => 3;

        public override void SetupCamera(SpaceCamera camera)
        {
        }

        /// <summary>
        /// Clamps X and Y separately, so the fence is a square around the origin and not a circle.
        /// </summary>
        static Vector2 Within(Vector2 position, float reach) => Vector2.Clamp(position, new(-reach), new(reach));
    }

    sealed class Walker : SpacePhysicalItem, ISelfUpdate
    {
        public Action? Once;

        public override string bodyName { get; set; } = "SpaceCamera";

        public void UpdateFrame(Updater updater)
        {
            position += Vector2.UnitX;
            // The field is emptied before the action is called, so an action that throws is not
            // run again. The move above has already happened by then.
            Interlocked.Exchange(ref Once, null)?.Invoke();
        }
    }
}
