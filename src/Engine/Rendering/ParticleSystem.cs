namespace Velorn.Engine.Rendering;

/// <summary>Particles: sparks, smoke, dust. Existing ones stay when the emission stops.</summary>
public sealed class ParticleSystem : Component
{
    internal struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public float Age;
        public float Lifetime;
        public float Turn;
    }

    [NotCopied] private Particle[] particles = [];
    [NotCopied] private float owed;
    [NotCopied] private float emissionTime;
    [NotCopied] private uint seed = 0x9E3779B9;

    /// <summary>Starts by itself with its object.</summary>
    public bool PlaysAtStart { get; set; } = true;

    /// <summary>Particles a second while it plays.</summary>
    public float Rate { get; set; } = 10f;

    /// <summary>Particles at once when it starts to play.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds of emission; 0 goes on until it is stopped.</summary>
    public float Duration { get; set; }

    /// <summary>Continues while the game is paused.</summary>
    public bool IsInRealTime { get; set; }

    public int Capacity { get; set; } = 200;

    /// <summary>The shortest and the longest life, in seconds.</summary>
    public Vector2 Lifetime { get; set; } = new(1f, 2f);

    /// <summary>The lowest and the highest speed at the start.</summary>
    public Vector2 Speed { get; set; } = new(0.5f, 1f);

    /// <summary>The half opening of the cone around the object's forward axis; 180 is every direction.</summary>
    public float Spread { get; set; } = 20f;

    /// <summary>The box around the object in which they start.</summary>
    public Vector3 Area { get; set; }

    public Vector3 Pull { get; set; }

    /// <summary>The part of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; }

    public float StartSize { get; set; } = 0.1f;

    public float EndSize { get; set; } = 0.1f;

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = Colour.White.WithAlpha(0);

    /// <summary>Stretches particles along their movement by that many seconds, for sparks.</summary>
    public float Stretch { get; set; }

    /// <summary>Glow adds light, decal covers. Without a texture each one is a soft dot.</summary>
    public Material? Material { get; set; }

    /// <summary>Whether new particles come.</summary>
    [field: NotCopied]
    public bool IsEmitting { get; private set; }

    /// <summary>Whether there is anything to see or to come.</summary>
    public bool IsPlaying => IsEmitting || Count > 0;

    [field: NotCopied]
    public int Count { get; private set; }

    internal ReadOnlySpan<Particle> Live => particles.AsSpan(0, Count);

    /// <summary>Starts the emission, here and in all systems below.</summary>
    public void Play(bool withChildren = true)
    {
        if (withChildren)
        {
            foreach (var system in Object.GetAllInChildren<ParticleSystem>())
                system.Play(false);
            if (Object.ActiveInHierarchy)
                return;
        }
        if (IsEmitting)
            return;
        IsEmitting = true;
        emissionTime = 0;
        owed = 0;
        Emit(Burst);
    }

    /// <summary>Ends the emission; what flies lives on.</summary>
    public void Stop(bool withChildren = true)
    {
        IsEmitting = false;
        if (!withChildren)
            return;
        foreach (var system in Object.GetAllInChildren<ParticleSystem>(includeInactive: true))
            system.Stop(false);
    }

    public void Clear(bool withChildren = true)
    {
        Count = 0;
        if (!withChildren)
            return;
        foreach (var system in Object.GetAllInChildren<ParticleSystem>(includeInactive: true))
            system.Clear(false);
    }

    public void Emit(int number)
    {
        if (particles.Length < Capacity)
            Array.Resize(ref particles, Capacity);
        for (; number > 0 && Count < Capacity; number--)
            particles[Count++] = Next();
    }

    protected internal override void OnEnable()
    {
        World.Stage.Particles.Add(this);
        if (PlaysAtStart)
            Play(false);
    }

    protected internal override void OnDisable()
    {
        World.Stage.Particles.Remove(this);
        IsEmitting = false;
        Count = 0;
    }

    protected internal override void OnLateFrame()
    {
        var delta = IsInRealTime ? Time.RealDelta : Time.Delta;
        if (delta <= 0)
            return;
        Move(delta);
        if (!IsEmitting)
            return;
        emissionTime += delta;
        owed += Rate * delta;
        var whole = (int)owed;
        owed -= whole;
        Emit(whole);
        if (Duration > 0 && emissionTime >= Duration)
            IsEmitting = false;
    }

    private void Move(float delta)
    {
        var kept = MathF.Max(0, 1 - Drag * delta);
        for (var i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Lifetime)
            {
                particle = particles[--Count];
                continue;
            }
            particle.Velocity = (particle.Velocity + Pull * delta) * kept;
            particle.Position += particle.Velocity * delta;
        }
    }

    private Particle Next()
    {
        var turn = Random() * MathF.Tau;
        var away = Random() * Spread * Angles.ToRadians;
        var direction = new Vector3(MathF.Cos(turn) * MathF.Sin(away), MathF.Sin(turn) * MathF.Sin(away), MathF.Cos(away));
        var start = new Vector3(Random() - 0.5f, Random() - 0.5f, Random() - 0.5f) * Area;
        return new Particle
        {
            Position = Object.ToWorld(start),
            Velocity = Object.DirectionToWorld(direction) * float.Lerp(Speed.X, Speed.Y, Random()),
            Lifetime = float.Lerp(Lifetime.X, Lifetime.Y, Random()),
            Turn = Random() * MathF.Tau,
        };
    }

    // Its own generator, so that pictures in tests are reproducible.
    private float Random()
    {
        seed ^= seed << 13;
        seed ^= seed >> 17;
        seed ^= seed << 5;
        return (seed >> 8) * (1f / (1 << 24));
    }
}
