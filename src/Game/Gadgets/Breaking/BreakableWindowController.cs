namespace Velorn.Game.Gadgets;

/// <summary>
/// A pane of glass with its shards behind it. An explosion throws them; a quiet break only takes some of them out.
/// </summary>
public sealed class BreakableWindowController : Component
{
    /// <summary>Breaking quietly takes out all shards, not only those listed.</summary>
    public bool singleShotBreaksAll;

    /// <summary>Where the shards belong.</summary>
    public SceneObject? partsHolder;
    public MeshRenderer? m_meshRenderer;
    public BoxCollider? m_collider;
    public BreakableWindowPart[] allParts = [];
    public BreakableWindowPart[] fakeBreakParts = [];
    public AudioSource? m_audioSource;
    public AudioClip[] m_generalBreakSounds = [];

    /// <summary>Each shard's place and size, in the order of the shards.</summary>
    public Vector3[] originalPositions = [];
    public Vector3[] originalScales = [];
    public bool broken;

    /// <summary>An explosion throws the shards; otherwise it breaks quietly.</summary>
    public bool usePhysicsBreak = true;

    /// <summary>Shots pass through the shards of a broken window.</summary>
    public bool taserIgnorePartsWhenBroken;

    protected override void OnDisable()
    {
        if (!broken)
            return;
        // Loose shards go with their window.
        foreach (var shard in Shards)
            shard.Object.SetParent(partsHolder);
    }

    /// <summary>Pushes harder what is farther from its origin.</summary>
    public void ExplosionOccured(Vector3 _explosionOrigin, float _explosionForce)
    {
        SetAsBroken(true);
        if (!usePhysicsBreak)
        {
            FakeBreak();
            return;
        }
        foreach (var shard in Shards)
        {
            shard.Impact(_explosionOrigin, (shard.Object.Position - _explosionOrigin) * _explosionForce, false);
            LetPeoplePass(shard);
        }
    }

    public void SetAsBroken(bool _state)
    {
        if (_state == broken)
            return;
        broken = _state;
        ShowPane(false);
        foreach (var shard in Shards)
        {
            shard.Object.SetParent(_state ? null : partsHolder);
            shard.EnableNow();
            if (taserIgnorePartsWhenBroken)
                shard.IgnoreTaser(true);
        }
        if (_state)
            Rubble.PlayOne(m_audioSource, m_generalBreakSounds);
    }

    /// <summary>Holes where shards are missing, as if it had been broken long ago.</summary>
    public void FakeBreak()
    {
        broken = true;
        ShowPane(false);
        foreach (var shard in Shards)
        {
            shard.PutBack(partsHolder);
            shard.EnableNow();
            if (taserIgnorePartsWhenBroken)
                shard.IgnoreTaser(true);
            LetPeoplePass(shard);
        }
        foreach (var shard in singleShotBreaksAll ? allParts : fakeBreakParts)
        {
            if (!shard.Exists())
                continue;
            shard.Object.SetActive(false);
            shard.DisableNow();
        }
    }

    public void UnbreakInstant()
    {
        ShowPane(true);
        broken = false;
        for (var i = 0; i < allParts.Length; i++)
        {
            if (!allParts[i].Exists())
                continue;
            var shard = allParts[i];
            shard.PutBack(partsHolder);
            shard.SetKinematic();
            (shard.Object.LocalPosition, shard.Object.LocalRotation, shard.Object.LocalScale) = (originalPositions[i], Quaternion.Identity, originalScales[i]);
            shard.DisableNow();
            shard.IgnoreTaser(false);
        }
    }

    /// <summary>Shows the shards in place of the pane; they hold until something pushes them.</summary>
    public void IsHit(Vector3 _point, Vector3 _force)
    {
        ShowPane(false);
        foreach (var shard in Shards)
        {
            shard.Object.SetParent(null);
            shard.EnableNow();
            if (taserIgnorePartsWhenBroken)
                shard.IgnoreTaser(true);
        }
    }

    /// <summary>Takes loose shards off the platforms on which they ride.</summary>
    public void ClearRectors()
    {
        foreach (var shard in Shards)
            shard.movingPlatformProxy?.SetNewMovingPlatform(null, false);
    }

    /// <summary>Used when the window is built.</summary>
    public void SetOriginalPositions(Vector3[] newOriginalPos) => originalPositions = newOriginalPos;

    public void SetOriginalScales(Vector3[] newOriginalScales) => originalScales = newOriginalScales;

    /// <summary>Those that are left.</summary>
    private IEnumerable<BreakableWindowPart> Shards => allParts.Where(shard => shard.Exists());

    /// <summary>What is left in the frame holds nobody up.</summary>
    private void LetPeoplePass(BreakableWindowPart shard)
    {
        if (shard.isSupport && !taserIgnorePartsWhenBroken)
            shard.Object.Layer = GameLayers.Debris;
    }

    private void ShowPane(bool isWhole)
    {
        if (m_meshRenderer != null)
            m_meshRenderer.Enabled = isWhole;
        if (m_collider != null)
            m_collider.Enabled = isWhole;
    }
}
