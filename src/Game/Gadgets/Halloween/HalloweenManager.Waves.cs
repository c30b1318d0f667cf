namespace Velorn.Game.Gadgets;

/// <summary>The waves of pumpkins, and the score.</summary>
public sealed partial class HalloweenManager
{
    private const int Burst = 100, Reached = -30, Burnt = -15;

    /// <summary>Seconds without a burn after which the next one is another pass.</summary>
    private const float BetweenBeams = 1;

    private float lastBurn = -BetweenBeams;

    /// <summary>Metres to run for luring a pumpkin, how many are remembered, and how many of them are forgotten in a second.</summary>
    private const float Lure = 1.5f, Remembered = 6, Forgotten = 1.5f;

    /// <summary>The metres that the player has run lately.</summary>
    internal float ranLately;

    public int score;
    public int waveCount;
    public int pksDestroyed;
    public int pksFailed;

    /// <summary>The player shot the last pumpkin himself.</summary>
    public bool wasShot;

    /// <summary>The wave pauses while more pumpkins than this exist.</summary>
    public int maxPks = 1;
    public int maxPksPerWave = 16;
    public int countPerWave = 1;

    /// <summary>The upward speed of new pumpkins, their speed towards the player, and the limit.</summary>
    public float generalSpeed = 10, towardsTargetSpeed = 20, maxVelocity = 3;
    public float maxGeneralSpeed = 50, maxTowardsTargetSpeed = 150, fastestVelocity = 6;

    public SceneObject? pumpkinParent;

    /// <summary>Copied for each pumpkin.</summary>
    public SceneObject? pumpkinRef;
    public SceneObject? firstSpawn;
    public List<SceneObject> allSpawns = [];
    public List<BoucingPumpkin> allPks = [];
    public float spawnDelay = 0.5f;

    private Routine? spawnWaveRoutine;

    public static void OnPumpkinDestroyedByPlayer(BoucingPumpkin _destroyedPK)
    {
        if (Instance is not { } running || !running.allPks.Remove(_destroyedPK) || running.isOver)
            return;
        running.pksDestroyed++;
        running.wasShot = GunController.Instance?.lastShootTarget == _destroyedPK.Object;
        running.Score(Burst);
        AchievementsController.IncrementEvent("pumpkinsDestroyed", 1);
        running.GoOnWhenAllAreGone();
    }

    /// <summary>Whoever lures it into the clock's hands has earned it. Whoever just stands there has not.</summary>
    public static void OnPumpkinBurnt(BoucingPumpkin _burntPK)
    {
        if (Instance is { ranLately: > Lure })
            OnPumpkinDestroyedByPlayer(_burntPK);
        else if (Instance is { } night && night.allPks.Remove(_burntPK) && !night.isOver)
            night.GoOnWhenAllAreGone();
    }

    private void NoteRunning(Controls player) =>
        ranLately = Math.Clamp(ranLately + (player.walk.ReachedSpeed() - Forgotten) * Time.Delta, 0, Remembered);

    public static void OnPumpkinDestroyedByTouchingPlayer(BoucingPumpkin _destroyedPK)
    {
        if (Instance is not { } running || !running.allPks.Remove(_destroyedPK))
            return;
        running.pksFailed++;
        running.Score(Reached);
        if (!running.isOver)
            running.GoOnWhenAllAreGone();
    }

    /// <summary>A beam burns several times while it passes, but costs points once.</summary>
    public static void OnPlayerHitByLaser()
    {
        if (Instance is not { } running)
            return;
        var isSamePass = running.Time.SinceLevelLoad < running.lastBurn + BetweenBeams;
        running.lastBurn = running.Time.SinceLevelLoad;
        if (!isSamePass)
            running.Score(Burnt);
    }

    private void Score(int change)
    {
        // The death has reported it; the beam that killed him counts no more.
        if (isOver)
            return;
        score += change;
        InGameUIManager.Instance.UpdateEventScore(score, change);
    }

    private void GoOnWhenAllAreGone()
    {
        if (allPks.Count == 0)
            SpawnPumpkinsWave();
    }

    public void SpawnPumpkinsWave()
    {
        StopRoutine(spawnWaveRoutine);
        waveCount++;
        AdjustDifficulty();
        ShowRound();
        InGameUIManager.Instance.Announce(Utils.GetLoc("EventWave", waveCount), Theme.Amber);
        spawnWaveRoutine = StartRoutine(SpawnWave());
        if (waveCount > 2)
            m_audio1?.PlayOnce(m_spawnSound);
    }

    private IEnumerator<Wait> SpawnWave()
    {
        yield return Wait.Seconds(waveCount > 2 ? 2 : 1);
        for (var i = 0; i < countPerWave && allPks.Count <= maxPks; i++)
        {
            SpawnPumpkinNow(default);
            yield return Wait.Seconds(spawnDelay);
        }
        spawnWaveRoutine = null;
    }

    public void AdjustDifficulty()
    {
        var isHarder = waveCount > 2 && waveCount % 3 == 0;
        if (waveCount == 2 || isHarder)
            IncreaseCountPerSpawn(1);
        if (isHarder)
            IncreaseSpeed(10, 15);
    }

    public void IncreaseCountPerSpawn(int _by) => countPerWave = Math.Clamp(countPerWave + _by, 0, maxPksPerWave);

    /// <summary>Also raises the limit, which would otherwise cancel the effect.</summary>
    public void IncreaseSpeed(float _byGeneral, float _byForPlayer)
    {
        generalSpeed = Math.Clamp(generalSpeed + _byGeneral, 0, maxGeneralSpeed);
        towardsTargetSpeed = Math.Clamp(towardsTargetSpeed + _byForPlayer, 0, maxTowardsTargetSpeed);
        maxVelocity = MathF.Min(maxVelocity + 0.25f, fastestVelocity);
    }

    /// <param name="_forcedSpawnPos">Zero for a random spawn point.</param>
    public void SpawnPumpkinNow(Vector3 _forcedSpawnPos)
    {
        if (pumpkinRef == null)
            return;
        if (_forcedSpawnPos == default)
        {
            if (allSpawns.Count == 0)
            {
                Log.Warn($"{Path} has no place for pumpkins to come from");
                return;
            }
            _forcedSpawnPos = allSpawns[Random.Shared.Next(allSpawns.Count)].Position;
        }
        var pumpkin = pumpkinRef.Copy(pumpkinParent);
        pumpkin.SetPose(_forcedSpawnPos, Quaternion.Identity);
        var hopping = pumpkin.Get<BoucingPumpkin>()!;
        allPks.Add(hopping);
        hopping.OnSpawn(generalSpeed, towardsTargetSpeed, maxVelocity);
    }
}
