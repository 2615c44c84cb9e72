using System.Globalization;

namespace Engine;

/// <summary>An <see cref="AnimationController"/> at work on one animator.</summary>
internal sealed class ControllerRun : AnimationState
{
    private readonly Animator animator;
    private readonly Dictionary<string, int> parameters = [];
    private readonly float[] values;
    private readonly Node[] nodes;
    private readonly Way[] always;
    private readonly StateBlend blend = new();
    private Node? now;

    internal ControllerRun(AnimationController controller, Animator animator)
    {
        this.animator = animator;
        Controller = controller;
        values = [.. controller.Parameters.Select(parameter => parameter.Value)];
        for (var i = 0; i < values.Length; i++)
            parameters.TryAdd(controller.Parameters[i].Name, i);
        nodes = [.. controller.States.Select(state => new Node(state, animator))];
        always = Ways(controller.Transitions);
        foreach (var node in nodes)
            node.Ways = Ways(node.State.Transitions);
    }

    internal AnimationController Controller { get; }
    internal ControllerState? State => now?.State;

    /// <summary>A parameter that the controller lacks is 0 and stays so.</summary>
    internal float this[string name]
    {
        get => parameters.TryGetValue(name, out var at) ? values[at] : 0;
        set
        {
            if (parameters.TryGetValue(name, out var at))
                values[at] = value;
        }
    }

    /// <summary>Goes back to the first state; the parameters stay as they are.</summary>
    internal void Restart()
    {
        Leave();
        now = null;
        blend.Stop();
    }

    internal override void Advance(float seconds, Action<ClipEvent>? tell)
    {
        if (nodes.Length == 0)
            return;
        if (now is null)
            Enter(nodes[0], 0);
        else if ((Open(always) ?? Open(now.Ways)) is { } way)
            Take(way);

        foreach (var behaviour in now!.Behaviours)
            behaviour.OnUpdate(animator);
        if (blend.Top is { } top)
            top.Speed = now.State.Speed * (now.State.SpeedBy.Length > 0 ? this[now.State.SpeedBy] : 1);
        blend.Advance(seconds * Speed, tell);
    }

    internal override void Collect(List<ClipShare> into, float weight) => blend.Collect(into, weight);

    internal override void Interrupt() { }

    private Way? Open(Way[] ways)
    {
        foreach (var way in ways)
        {
            if (way.To != now && (!way.AtEnd || blend.Top is ClipState { IsOver: true }) && Holds(way.Terms))
                return way;
        }
        return null;
    }

    private bool Holds(Term[] terms)
    {
        foreach (var (parameter, sign, limit) in terms)
        {
            var value = values[parameter];
            if (!(sign switch { '>' => value > limit, '<' => value < limit, '!' => value == 0, _ => value != 0 }))
                return false;
        }
        return true;
    }

    private void Take(Way way)
    {
        foreach (var term in way.Terms)
        {
            if (Controller.Parameters[term.Parameter].Kind == ParameterKind.Trigger)
                values[term.Parameter] = 0;
        }
        Leave();
        Enter(way.To, way.Fade);
    }

    private void Enter(Node node, float fade)
    {
        now = node;
        blend.Play(PlayOf(node), fade);
        foreach (var behaviour in node.Behaviours)
            behaviour.OnEnter(animator);
    }

    /// <summary>The one before may still fade out; then it takes another.</summary>
    private ClipState PlayOf(Node node)
    {
        foreach (var play in node.Plays)
        {
            if (!blend.Has(play))
                return play.Renew();
        }
        node.Plays.Add(new(node.State.Clip, animator));
        return node.Plays[^1];
    }

    private void Leave()
    {
        foreach (var behaviour in now?.Behaviours ?? [])
            behaviour.OnExit(animator);
    }

    private Way[] Ways(List<ControllerTransition> transitions)
    {
        var ways = new List<Way>();
        foreach (var transition in transitions)
        {
            try
            {
                var to = Array.Find(nodes, node => node.State.Name == transition.To)
                    ?? throw new InvalidDataException($"there is no state \"{transition.To}\"");
                var terms = transition.When.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
                ways.Add(new(to, [.. terms.Select(Read)], transition.AtEnd, transition.Fade));
            }
            catch (InvalidDataException e)
            {
                EngineConsole.Error($"Controller {Controller.Name}: {e.Message}");
            }
        }
        return [.. ways];
    }

    private Term Read(string text)
    {
        var sign = text.IndexOfAny(['<', '>']);
        var name = (sign < 0 ? text.TrimStart('!') : text[..sign]).Trim();
        if (!parameters.TryGetValue(name, out var parameter))
            throw new InvalidDataException($"there is no parameter \"{name}\"");
        if (sign < 0)
            return new(parameter, text[0] == '!' ? '!' : '=', 0);
        if (!float.TryParse(text.AsSpan(sign + 1), CultureInfo.InvariantCulture, out var limit))
            throw new InvalidDataException($"\"{text}\" compares with no number");
        return new(parameter, text[sign], limit);
    }

    private sealed class Node(ControllerState state, Animator animator)
    {
        internal readonly ControllerState State = state;
        internal readonly StateBehaviour[] Behaviours = [.. state.Behaviours.Select(behaviour => behaviour.Copy())];

        /// <summary>One that plays, and one that may still fade out.</summary>
        internal readonly List<ClipState> Plays = [new(state.Clip, animator), new(state.Clip, animator)];
        internal Way[] Ways = [];
    }

    private sealed record Way(Node To, Term[] Terms, bool AtEnd, float Fade);

    private readonly record struct Term(int Parameter, char Sign, float Limit);
}
