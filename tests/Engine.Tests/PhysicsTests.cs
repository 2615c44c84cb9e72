/*
 * Checks colliders, ray casts, searches, contacts, character movement and path walking against
 * numbers that can be worked out by hand. Put and Ground make SceneObjects without naming a world,
 * yet the World held by the test instance finds them. Searches and casts see a change at once,
 * while new contacts come to light in World.Step, so tests move things first and then step. xUnit
 * makes a new instance for each test, and Dispose ends its world.
 */
namespace Engine.Tests;

public sealed class PhysicsTests : IDisposable
{
    private readonly World world = new();
    private Physics Physics => world.System<Physics>();

    public void Dispose() => world.Dispose();

    private static T Put<T>(Vector3 place, string layer = "") where T : Collider, new()
    {
        var thing = new SceneObject(typeof(T).Name) { Layer = layer };
        thing.Transform.Position = place;
        return thing.Add<T>();
    }

    private static BoxCollider Ground()
    {
        var ground = Put<BoxCollider>(default, "Ground");
        ground.Size = new(100, 0, 100);
        return ground;
    }

    [Fact]
    public void A_search_finds_what_reaches_into_the_ball_on_its_layer()
    {
        // A box is 1 wide by default and half its diagonal is 0.707, so the turned door reaches in
        // to 3.4 - 0.707 = 2.693, within the radius of 3.
        var door = Put<BoxCollider>(new(3.4f, 0, 0), "GameEvent");
        door.Transform.Euler = new(0, 45, 0);       // a corner points to the player
        // The default radius of 0.5 ends at 3.6 - 0.5 = 3.1, just outside. With 0.7 below it
        // reaches 2.9 and is found.
        var far = Put<SphereCollider>(new(0, 0, 3.6f), "GameEvent");
        Put<SphereCollider>(default);
        var found = new Collider[10];
        Assert.Equal(1, Physics.Find(default, 3, found, "GameEvent"));
        Assert.Same(door, found[0]);
        far.Radius = 0.7f;
        Assert.Equal(2, Physics.Find(default, 3, found, "Water", "GameEvent"));
        Assert.Equal(3, Physics.Find(default, 3, found));
        // The result counts what was written to the buffer: three match, but one fits.
        Assert.Equal(1, Physics.Find(default, 3, found.AsSpan(0, 1)));
        door.Enabled = false;
        far.Owner.Destroy();
        Assert.Equal(0, Physics.Find(default, 3, found, "GameEvent"));
    }

    [Fact]
    public void Rays_meet_shapes_in_order()
    {
        var ball = Put<SphereCollider>(new(0, 0, 5));
        var box = Put<BoxCollider>(new(0.4f, 0, 8));
        // The ray passes 0.4 below the centre of the lower cap, which lies at y = 0.9 - 0.5. With
        // a radius of 0.5 it enters sqrt(0.25 - 0.16) = 0.3 before the axis, hence the distance 2
        // - 0.3 = 1.7.
        var pole = Put<CapsuleCollider>(new(0, 0.9f, 2));
        Put<BoxCollider>(new(3, 0, 5));
        var hits = new RayHit[5];
        Assert.Equal(3, Physics.Cast(new(default, Vector3.Forward), 20, hits));
        Assert.Equal([pole, ball, box], hits[..3].Select(hit => hit.Collider));
        Assert.Equal([1.7f, 4.5f, 7.5f], hits[..3].Select(hit => MathF.Round(hit.Distance, 2)));
        Assert.Equal(1, Physics.Cast(new(default, Vector3.Forward), 4, hits));
        // A buffer that is too small keeps the nearest hits, whatever the order of creation: the
        // pole was added after ball and box and still comes first.
        Assert.Equal(2, Physics.Cast(new(default, Vector3.Forward), 20, hits.AsSpan(0, 2)));
        Assert.Same(ball, hits[1].Collider);
        // From inside there is nothing to meet.
        Assert.False(Physics.Cast(new(new(0, 0, 8), Vector3.Forward), 20, out _));
    }

    [Fact]
    public void The_ground_is_hit_exactly_from_afar()
    {
        Ground();
        var target = new Vector3(7.25f, 0, -3.5f);
        // About 48 units from the target, while the range is 10,000. The tolerance catches
        // rounding errors that grow with the range.
        var eye = new Vector3(-20, 15, -40);
        Assert.True(Physics.Cast(new(eye, (target - eye).Normalized), 10_000, out var hit, "Ground"));
        Assert.True(Vector3.Distance(target, hit.Point) < 1e-4f, hit.Point.ToString());
        Assert.False(Physics.Cast(new(eye, Vector3.Up), 10_000, out _, "Ground"));
    }

    [Fact]
    public void A_trigger_tells_who_comes_stays_and_goes()
    {
        var log = new List<string>();
        var zone = Put<SphereCollider>(default);
        (zone.IsTrigger, zone.Radius) = (true, 2);
        zone.Entered += other => log.Add("in " + other.Name);
        zone.Stayed += _ => log.Add("stays");
        zone.Left += other => log.Add("out " + other.Name);
        zone.Touched += _ => log.Add("touched");
        var walker = Put<CapsuleCollider>(new(5, 0, 0));
        void Go(float x)
        {
            walker.Transform.Position = new(x, 0, 0);
            world.Step(0.02f);
        }
        // With the walker's radius of 0.5 the two meet below a distance of 2.5, so 4 is outside,
        // 2.3 enters, 1 stays and 4 leaves. Touched is wired up to show that a trigger does not
        // raise it.
        Go(4); Go(2.3f); Go(1); Go(4);
        Assert.Equal(["in CapsuleCollider", "stays", "out CapsuleCollider"], log);
        log.Clear();

        Go(1);
        walker.Owner.Destroy();
        world.Step(0.02f);
        Assert.Equal(["in CapsuleCollider", "out CapsuleCollider"], log);
    }

    [Fact]
    public void Solid_ones_touch_and_part()
    {
        var log = "";
        var box = Put<BoxCollider>(default);
        box.Touched += _ => log += "touched ";
        box.Parted += _ => log += "parted ";
        box.Entered += _ => log += "entered ";
        // The facing sides are 1.2 - 1 = 0.2 apart. Turned by 45 degrees, a corner comes to 1.2 -
        // 0.707 = 0.493, just past the box's side at 0.5.
        var other = Put<BoxCollider>(new(1.2f, 0, 0));
        world.Step(0.02f);
        Assert.Equal("", log);
        other.Transform.Euler = new(0, 45, 0);
        world.Step(0.04f);
        Assert.Equal("touched ", log);
        box.Enabled = false;
        Assert.Equal("touched parted ", log);
    }

    [Fact]
    public void A_character_stands_on_the_ground_and_slides_along_walls()
    {
        Ground();
        var wall = Put<BoxCollider>(new(0, 1, 5));
        wall.Size = new(40, 4, 1);
        var hero = Put<CharacterController>(new(0, 2, 0));
        (hero.Radius, hero.Center) = (0.4f, new(0, 1, 0));
        void Walk(Vector3 speed, int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                world.Step();
                // The fall has a steady 9.8 units a second and gathers no speed. A default step
                // lasts 1/60 second, so 5 frames drop about 0.82 of the 2 units and the ground is
                // reached in the 13th.
                hero.Move((speed + Vector3.Up * (hero.IsGrounded ? 0 : -9.8f)) * world.Time.Delta);
            }
        }
        Walk(default, 5);
        Assert.False(hero.IsGrounded);
        Walk(default, 25);
        Assert.True(hero.IsGrounded);
        Assert.Equal(0, hero.Transform.Position.y, 3);

        Walk(new(0, 0, 4), 30);
        Assert.Equal(2, hero.Transform.Position.z, 2);
        Assert.Equal(4, hero.Velocity.Length, 2);
        Assert.True(hero.IsGrounded);

        // The wall's near face is at 5 - 0.5 = 4.5 and the radius of 0.4 stops the hero at 4.1.
        // Two seconds at 3 along the wall still give x = 6, and Velocity tells the movement that
        // was left, not the one asked for.
        Walk(new(3, 0, 4), 120);
        Assert.Equal(4.1f, hero.Transform.Position.z, 2);
        Assert.Equal(6, hero.Transform.Position.x, 2);
        Assert.Equal(3, hero.Velocity.Length, 2);

        // Not even a long frame leads through the wall.
        hero.Move(new(0, 0, 30));
        Assert.InRange(hero.Transform.Position.z, 4, 4.2f);
    }

    [Fact]
    public void An_agent_walks_its_path_and_can_take_it_up_again()
    {
        var agent = new SceneObject("guard").Add<NavigationAgent>();
        agent.Speed = 2;
        agent.Path = [new(0, 0, 4), new(4, 0, 4)];
        for (var i = 0; i < 25; i++)
            world.Step(0.1f);
        Assert.True(Vector3.Distance(new(1, 0, 4), agent.Transform.Position) < 1e-3f, agent.Transform.Position.ToString());
        Assert.Equal((3f, 2f), (MathF.Round(agent.RemainingDistance, 3), MathF.Round(agent.Velocity.Length, 3)));
        Assert.Equal(1, agent.Transform.Forward.x, 2);

        // Read midway, the path holds what is still ahead. If it led back by the first corner it
        // would take 5 units, or 25 steps, more than the 20 given below.
        var path = agent.Path;
        agent.Path = [];
        world.Step(0.1f);
        Assert.Equal(0, agent.Velocity.Length);
        agent.Path = path;
        for (var i = 0; i < 20; i++)
            world.Step(0.1f);
        Assert.Equal((0f, 0), (agent.RemainingDistance, agent.Path.Count));
    }

    [Fact]
    public void Queries_and_contacts_allocate_nothing()
    {
        Ground();
        var zone = Put<SphereCollider>(default);
        zone.Entered += _ => { };
        var hero = Put<CharacterController>(new(0.2f, 1, 0));
        var found = new Collider[10];
        void Frame()
        {
            world.Step(0.02f);
            Physics.Find(default, 5, found, "GameEvent");
            Physics.Cast(new(default, Vector3.Forward), 5, out _, "Ground");
            hero.Move(new(0.01f, -0.1f, 0));
        }
        Assert.Equal(0, Allocation.Of(Frame));
    }
}
