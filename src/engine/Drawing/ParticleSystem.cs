using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Sparks, petals, dust: many small pictures that are born at an object's place, fly along its up direction and fade. With
/// the same <see cref="Seed"/> they always fly alike.
/// </summary>
public sealed class ParticleSystem : Drawable, ITimeControl
{
    /// <summary>The length of a step. All are equal, so that a seed gives the same picture at any frame rate.</summary>
    private const float Beat = 1 / 60f;
    private const int Most = 2000;

    /// <summary>In seconds: a timeline may begin far behind its start.</summary>
    private const float LongestLeap = 300;

    private readonly List<Particle> particles = [];
    private float time, due, rest;
    private uint random;
    private bool isControlled;
    private double controlTime;
    private Vector3 home;

    [Authored(Main = true)]
    public Sprite? Sprite { get; set; }

    public Blend Blend { get; set; }

    /// <summary>Whether particles lie on the ground instead of facing the camera.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Seconds in which particles are born; the last ones live on.</summary>
    public float Duration { get; set; } = 1;
    public bool Loops { get; set; }

    /// <summary>Whether particles go along with the object. Others stay where they were born.</summary>
    public bool Follows { get; set; }

    /// <summary>Begins when it becomes active. Off for those that only serve as another one's sparks.</summary>
    public bool PlaysOnStart { get; set; } = true;

    /// <summary>Follows frame time, whatever the game's time scale.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>0 takes another one each time.</summary>
    public uint Seed { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }
    public List<ParticleBurst> Bursts { get; set; } = [];

    /// <summary>Seconds.</summary>
    public FloatRange Life { get; set; } = 1;
    public FloatRange Speed { get; set; } = 1;

    /// <summary>In units of the world, as tall as its picture.</summary>
    public FloatRange Size { get; set; } = 0.2f;

    /// <summary>Degrees at birth, and by how many they turn in a second.</summary>
    public FloatRange Turn { get; set; }
    public FloatRange Spin { get; set; }

    /// <summary>Degrees away from the object's up direction: 180 flies everywhere.</summary>
    public float Spread { get; set; } = 25;

    /// <summary>The distance within which particles are born.</summary>
    public float Radius { get; set; }

    /// <summary>How much faster they fall with each second; below 0 they rise.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of their speed that the air takes in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Over their life, at equal distances.</summary>
    public Color[] Colors { get; set; } = [Color.White, Color.White.WithAlpha(0)];

    /// <summary>Factors of <see cref="Size"/> over their life, at equal distances.</summary>
    public float[] Sizes { get; set; } = [1];

    /// <summary>These throw their bursts where a particle of this one is born.</summary>
    public List<ParticleSystem> AtBirth { get; set; } = [];

    /// <summary>These throw their bursts where a particle of this one ends.</summary>
    public List<ParticleSystem> AtDeath { get; set; } = [];

    public bool IsPlaying { get; private set; }

    /// <summary>Plays, or some of its particles still fly.</summary>
    public bool IsAlive => IsPlaying || particles.Count > 0;

    public int Count => particles.Count;

    /// <summary>Begins anew; particles that fly already go on.</summary>
    public void Play()
    {
        Reserve(Births(Life.Max));
        (IsPlaying, time, due, rest) = (true, 0, 0, 0);
        random = 0;
        home = Transform.Position;
        Burst(-1, 0);
    }

    /// <summary>No more are born.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear()
    {
        Stop();
        particles.Clear();
    }

    /// <summary>Shows what there is so many seconds after the start.</summary>
    public void Simulate(float seconds)
    {
        Clear();
        Play();
        Advance(seconds);
    }

    void ITimeControl.OnControlStart()
    {
        isControlled = true;
        Simulate(0);
    }

    void ITimeControl.SetTime(double now)
    {
        if (now < controlTime)
            Simulate((float)now);
        else
            Advance((float)(now - controlTime));
        controlTime = now;
    }

    void ITimeControl.OnControlEnd()
    {
        (isControlled, controlTime) = (false, 0);
        Stop();
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysOnStart && !isControlled)
            Play();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected internal override void OnUpdate()
    {
        if (!isControlled)
            Advance(IsUnscaled ? Time.UnscaledDelta : Time.Delta);
    }

    protected internal override void Draw(Painter painter, Camera camera)
    {
        painter.Blend = Blend;
        if (Blend == Blend.Add)
            painter.Shade = painter.Shade.OfLamp;
        var uv = Sprite?.Uv ?? new(0, 0, 1, 1);
        var breadth = Sprite is null ? 1 : Sprite.Size.x / Sprite.Size.y;
        var (right, up) = IsFlat ? (Vector3.Right, Vector3.Forward) : (camera.Transform.Right, camera.Transform.Up);
        var to = painter.Quads(Sprite?.Texture ?? Painter.White, particles.Count);
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(particles))
        {
            var share = one.Age / one.Life;
            var place = one.Place + one.Speed * rest;
            var half = one.Size / 2 * Over(Sizes, share, static (a, b, t) => a + (b - a) * t);
            var (sin, cos) = MathF.SinCos(one.Turn * MathF.PI / 180);
            Vector3 across = (right * cos + up * sin) * (half * breadth), above = (up * cos - right * sin) * half;
            var color = painter.Tint(painter.Shade.Of(Over(Colors, share, Color.Lerp)));
            to[0] = new(place - across + above, new(uv.x, uv.y), color);
            to[1] = new(place + across + above, new(uv.Right, uv.y), color);
            to[2] = new(place + across - above, new(uv.Right, uv.Top), color);
            to[3] = new(place - across - above, new(uv.x, uv.Top), color);
            to = to[4..];
        }
    }

    /// <summary>One more, from there, whether it plays or not.</summary>
    /// <param name="speed">Its way in a second.</param>
    /// <param name="life">Seconds.</param>
    public void Emit(Vector3 place, Vector3 speed, float size, float life)
    {
        if (particles.Count < Most)
            particles.Add(new() { Place = place, Speed = speed, Size = size, Life = life });
    }

    private static T Over<T>(T[] values, float share, Func<T, T, float, T> mix)
    {
        var at = Math.Clamp(share, 0, 1) * (values.Length - 1);
        return at >= values.Length - 1 ? values[^1] : mix(values[(int)at], values[(int)at + 1], at % 1);
    }

    private void Advance(float seconds)
    {
        if (Follows && Transform.Position is var place && place != home)
        {
            foreach (ref var one in CollectionsMarshal.AsSpan(particles))
                one.Place += place - home;
            home = place;
        }
        // Whole beats of a clock that is added up from small steps come out a little short.
        for (rest = MathF.Min(rest + seconds, LongestLeap); rest > Beat * 0.999f; rest -= Beat)
            Step();
    }

    private void Step()
    {
        var left = 0;
        var air = MathF.Exp(-Drag * Beat);
        for (var i = 0; i < particles.Count; i++)
        {
            var one = particles[i];
            one.Age += Beat;
            one.Speed = (one.Speed - Vector3.Up * (Gravity * Beat)) * air;
            one.Place += one.Speed * Beat;
            one.Turn += one.Spin * Beat;
            if (one.Age < one.Life)
                particles[left++] = one;
            else
                Throw(AtDeath, one.Place);
        }
        particles.RemoveRange(left, particles.Count - left);
        if (!IsPlaying)
            return;

        for (due = MathF.Min(due + Rate * Beat, Most); due >= 1; due--)
            Bear(Transform.Position);
        Burst(time, time + Beat);
        time += Beat;
        if (time < Duration)
            return;
        IsPlaying = Loops;
        time -= Duration;
        if (Loops)
            Burst(-1, time);
    }

    /// <summary>At most so many are born within so many seconds.</summary>
    private float Births(float seconds)
    {
        var rounds = Loops && Duration > 0 ? MathF.Ceiling(seconds / Duration) + 1 : 1;
        return Rate * MathF.Min(seconds, rounds * Duration) + 1 + rounds * Thrown;
    }

    /// <summary>What its bursts hold together.</summary>
    private int Thrown
    {
        get
        {
            var count = 0;
            foreach (var burst in Bursts)
                count += burst.Count;
            return count;
        }
    }

    /// <summary>Room for all that will fly at once, so that none is looked for while they fly.</summary>
    private void Reserve(float count)
    {
        particles.EnsureCapacity((int)Math.Clamp(count, 0, Most));
        foreach (var sparks in AtBirth)
            sparks.particles.EnsureCapacity((int)Math.Clamp(Births(sparks.Life.Max) * sparks.Thrown, 0, Most));
        foreach (var sparks in AtDeath)
            sparks.particles.EnsureCapacity((int)Math.Clamp(Births(sparks.Life.Max) * sparks.Thrown, 0, Most));
    }

    private void Burst(float after, float upTo)
    {
        foreach (var burst in Bursts)
        {
            for (var i = 0; i < Math.Min(burst.Count, Most) && burst.Time > after && burst.Time <= upTo; i++)
                Bear(Transform.Position);
        }
    }

    private static void Throw(List<ParticleSystem> systems, Vector3 place)
    {
        foreach (var system in systems)
        {
            foreach (var burst in system.Bursts)
            {
                for (var i = 0; i < Math.Min(burst.Count, Most); i++)
                    system.Bear(place);
            }
        }
    }

    private void Bear(Vector3 place)
    {
        if (particles.Count >= Most)
            return;
        // Somewhere in a cone around the object's up direction.
        var cos = 1 - Next() * (1 - MathF.Cos(Spread * MathF.PI / 180));
        var sin = MathF.Sqrt(MathF.Max(0, 1 - cos * cos));
        var (y, x) = MathF.SinCos(Next() * MathF.Tau);
        var way = Transform.Rotation * new Vector3(x * sin, cos, y * sin);
        if (Radius > 0)
            place += new Vector3(Next() - 0.5f, Next() - 0.5f, Next() - 0.5f).Normalized * (Radius * Next());
        particles.Add(new()
        {
            Place = place, Speed = way * Speed.At(Next()), Life = MathF.Max(0.01f, Life.At(Next())), Size = Size.At(Next()),
            Turn = Turn.At(Next()), Spin = Spin.At(Next()),
        });
        Throw(AtBirth, place);
    }

    /// <summary>0 to 1, in an order that the seed decides.</summary>
    private float Next()
    {
        if (random == 0)
            random = Seed != 0 ? Seed : (uint)Random.Shared.Next(1, int.MaxValue);
        random ^= random << 13;
        random ^= random >> 17;
        random ^= random << 5;
        return (random >> 8) / (float)(1 << 24);
    }

    private struct Particle
    {
        public Vector3 Place, Speed;
        public float Age, Life, Size, Turn, Spin;
    }
}

/// <summary>Particles that appear at once.</summary>
public sealed class ParticleBurst
{
    /// <summary>Seconds from the start of each round.</summary>
    public float Time { get; set; }

    public int Count { get; set; }
}

/// <summary>Any number between two, chosen anew for each particle.</summary>
public record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float always) => new(always, always);

    internal readonly float At(float share) => Min + (Max - Min) * share;
}
