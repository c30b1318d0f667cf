namespace Velorn.Game.Gadgets;

/// <summary>A window: a pane, and hidden shards. An explosion throws the shards; a quiet break only removes some.</summary>
public sealed partial class BreakableWindowController : Component
{
    /// <summary>A quiet break removes all shards, not only the listed ones.</summary>
    public bool singleShotBreaksAll;

    /// <summary>The shards' parent.</summary>
    public SceneObject? partsHolder;
    public MeshRenderer? m_meshRenderer;
    public BoxCollider? m_collider;
    public BreakableWindowPart[] allParts = [];
    public BreakableWindowPart[] fakeBreakParts = [];
    public AudioSource? m_audioSource;
    public AudioClip[] m_generalBreakSounds = [];

    /// <summary>The shards' positions and sizes, in the same order.</summary>
    public Vector3[] originalPositions = [];
    public Vector3[] originalScales = [];
    public bool broken;

    /// <summary>Explosions throw the shards; otherwise it breaks quietly.</summary>
    public bool usePhysicsBreak = true;

    /// <summary>Once broken, shots pass through the shards.</summary>
    public bool taserIgnorePartsWhenBroken;

    protected override void OnDisable()
    {
        if (!broken)
            return;
        // Loose shards are no longer children, so destroy them too.
        foreach (var shard in Shards)
            shard.Object.SetParent(partsHolder);
    }

    /// <summary>The force grows with the distance from the origin.</summary>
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
            Uncover(shard);
        }
        if (_state)
            Rubble.PlayOne(m_audioSource, m_generalBreakSounds);
    }

    /// <summary>Removes some shards, as if it was broken before.</summary>
    public void FakeBreak()
    {
        broken = true;
        ShowPane(false);
        foreach (var shard in Shards)
        {
            shard.PutBack(partsHolder);
            Uncover(shard);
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

    private void Uncover(BreakableWindowPart shard)
    {
        shard.EnableNow();
        if (taserIgnorePartsWhenBroken)
            shard.IgnoreTaser(true);
    }

    /// <summary>Without destroyed ones.</summary>
    private IEnumerable<BreakableWindowPart> Shards => allParts.Where(shard => shard.Exists());

    /// <summary>Remaining shards don't block the player.</summary>
    private void LetPeoplePass(BreakableWindowPart shard)
    {
        if (shard.isSupport && !taserIgnorePartsWhenBroken)
            shard.Object.Layer = GameLayers.Debris;
    }

    private void ShowPane(bool isWhole)
    {
        if (m_meshRenderer != null)
        {
            m_meshRenderer.Enabled = isWhole;
            // They would hang in the air.
            Impact.RemoveFrom(m_meshRenderer.Object);
        }
        if (m_collider != null)
            m_collider.Enabled = isWhole;
    }
}
