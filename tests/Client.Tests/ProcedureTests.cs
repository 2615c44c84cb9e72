/*
 * Checks what runs with the frames of the world: procedures, state machines and singletons. Each
 * test builds its objects, steps game.World by hand and mostly compares the lines that the nested
 * classes wrote to told. Since told is static, the constructor empties it before each test.
 */
using K7Engine.Runtime;

namespace Client.Tests;

public sealed class ProcedureTests : IDisposable
{
    /// <summary>
    /// Static because the flow makes its procedures from type names, so no list can be handed to
    /// them.
    /// </summary>
    private static readonly List<string> told = [];

    private readonly GameWorld game = new();

    public ProcedureTests() => told.Clear();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_flow_begins_after_the_first_frame_and_ends_with_the_world()
    {
        var it = SceneObject.Detached("flow");
        var flow = it.Add<ProcedureComponent>();
        flow.m_AvailableProcedureTypeNames = [typeof(Title).FullName!, typeof(Hall).FullName!, typeof(Way).FullName!];
        flow.m_EntranceProcedureTypeName = typeof(Title).FullName!;
        // The object stays detached until the names are set, so that they are there when the
        // component enters the scene.
        it.Enter(game.World.Scenes.Active);
        game.World.Step();
        Assert.Equal(["Title enters"], told);
        Assert.IsType<Title>(flow.CurrentProcedure);

        // It passes through one that only shows the way.
        game.World.Step();
        // One frame did it all: Title.OnUpdate changes to Way, and Way.OnEnter goes on to Hall at
        // once.
        Assert.IsType<Hall>(flow.CurrentProcedure);
        // The test's own Dispose ends the world once more, so ending it twice has to work.
        game.Dispose();
        Assert.Equal(["Title enters", "Title leaves", "Way enters", "Way leaves", "Hall enters", "Hall leaves for good"], told);
        Assert.False(ProcedureComponent.IsValid);
    }

    [Fact]
    public void Nothing_begins_without_an_entrance()
    {
        var flow = new SceneObject("flow").Add<ProcedureComponent>();
        // The entrance itself is good; one name without a type is enough to keep the whole flow
        // from starting.
        flow.m_AvailableProcedureTypeNames = [typeof(Title).FullName!, "No.Such.Procedure"];
        flow.m_EntranceProcedureTypeName = typeof(Title).FullName!;
        game.World.Step();
        game.World.Step();
        Assert.Empty(told);
        Assert.Equal("You must initialize procedure first.", Assert.Throws<InvalidOperationException>(() => flow.CurrentProcedure).Message);
    }

    [Fact]
    public void Misuse_is_told_and_changes_nothing()
    {
        var machines = FsmManager.Instance;
        var owner = new Owner();
        var fsm = machines.CreateFsm(owner, new Idle(), new Busy());
        fsm.Start<Idle>();
        Expect("FSM is running, can not start again.", () => fsm.Start<Busy>());
        Expect($"Already exist FSM '{typeof(Owner).FullName}'.", () => machines.CreateFsm(owner, new Idle()));
        // A machine is known by its owner's type and its name, so "second" is no clash here; the
        // doubled state is.
        Expect($"FSM '{typeof(Owner).FullName}.second' state '{typeof(Idle).FullName}' is already exist.", () => machines.CreateFsm("second", owner, new Idle(), new Idle()));
        Expect($"State type '{typeof(string).FullName}' is invalid.", () => fsm.ChangeState(typeof(string)));
        Expect("Data name is invalid.", () => fsm.SetData("", 1));
        // The refused machines were not kept, and the refused start and change left the state as
        // it was.
        Assert.Equal(1, machines.Count);
        Assert.IsType<Idle>(fsm.CurrentState);

        fsm.SetData("Warp", 3);
        // Data names differ by case, and what is missing reads as the default: 0 for int, null for
        // object.
        Assert.Equal((3, 0, null), (fsm.GetData<int>("Warp"), fsm.GetData<int>("warp"), fsm.GetData("warp")));
        Assert.True(machines.DestroyFsm(fsm));
        Assert.False(machines.DestroyFsm<Owner>());
        Assert.True(fsm.IsDestroyed);

        static void Expect(string message, Action misuse) => Assert.Equal(message, Assert.ThrowsAny<Exception>(misuse).Message);
    }

    [Fact]
    public void A_steady_frame_takes_no_memory()
    {
        FsmManager.Instance.CreateFsm(new Owner(), new Idle()).Start<Idle>();
        BehaviourSingleSystem.Instance.RegSingleton(new Ticker());
        // Idle and Ticker add no code of their own, so what is measured is the cost of driving
        // them.
        Assert.Equal(0, Allocation.Of(Run));

        void Run()
        {
            for (var i = 0; i < 10; i++)
                game.World.Step();
        }
    }

    [Fact]
    public void Singletons_live_with_the_frames_and_are_made_anew_after_a_release()
    {
        var first = Clock.Instance;
        game.World.Step();
        game.World.Step();
        // Reaching Instance creates the object at once; Start waits for the first frame and runs
        // once, before that frame's Update.
        Assert.Equal(["create", "start", "update", "late", "update", "late"], told);
        BehaviourSingleSystem.Instance.RegSingleton(new Lame());
        for (var i = 0; i < 3; i++)
            game.World.Step();
        // Start threw in the first of these three frames. It is not tried again, and Clock goes on
        // being driven.
        Assert.Equal("lame", Assert.Single(told, static one => one is "lame"));
        Assert.Equal("late", told[^1]);
        SingletonManager.Release();
        game.World.Step();
        // The frame after the release adds nothing, so the old Clock is no longer driven.
        Assert.Equal("destroy", told[^1]);
        Assert.NotSame(first, Clock.Instance);
    }

    [Fact]
    public void Of_two_managers_the_first_one_stays()
    {
        // Asking for Instance does not make a manager, unlike with Clock.
        Assert.Null(Manager.Instance);
        var first = new SceneObject("first").Add<Manager>();
        var second = new SceneObject("second").Add<Manager>();
        Assert.True(second.IsGone());
        Assert.Same(first, Manager.Instance);
        first.Owner.Destroy();
        Assert.Null(Manager.Instance);
    }

    private sealed class Title : ProcedureBase
    {
        protected internal override void OnEnter(IFsm<IProcedureManager> fsm) => told.Add("Title enters");
        protected internal override void OnUpdate(IFsm<IProcedureManager> fsm, float elapseSeconds, float realElapseSeconds) => ChangeState<Way>(fsm);
        protected internal override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown) => told.Add("Title leaves");
    }

    private sealed class Way : ProcedureBase
    {
        protected internal override void OnEnter(IFsm<IProcedureManager> fsm)
        {
            told.Add("Way enters");
            // Changes state from within OnEnter, so the machine has to take a change while another
            // is still under way.
            ChangeState<Hall>(fsm);
        }

        protected internal override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown) => told.Add("Way leaves");
    }

    private sealed class Hall : ProcedureBase
    {
        protected internal override void OnEnter(IFsm<IProcedureManager> fsm) => told.Add("Hall enters");
        /// <summary>
        /// isShutdown tells the end of the flow from a change to another state.
        /// </summary>
        protected internal override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown) => told.Add(isShutdown ? "Hall leaves for good" : "Hall leaves");
    }

    private sealed class Owner;
    private sealed class Idle : FsmState<Owner>;
    private sealed class Busy : FsmState<Owner>;
    private sealed class Ticker : BehaviourSingleton<Ticker>;
    private sealed class Manager : Patterns.SingletonMB<Manager>;

    private sealed class Lame : BehaviourSingleton<Lame>
    {
        public override void Start()
        {
            told.Add("lame");
            throw new InvalidOperationException("as expected");
        }
    }

    private sealed class Clock : BehaviourSingleton<Clock>
    {
        public override void OnCreate() => told.Add("create");
        public override bool IsHaveLateTick() => true;
        public override void Start() => told.Add("start");
        public override void Update() => told.Add("update");
        public override void LateTick() => told.Add("late");
        public override void Destroy() => told.Add("destroy");
    }
}
