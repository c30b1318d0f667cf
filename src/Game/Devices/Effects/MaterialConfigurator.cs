/*
 * Picks one of two value sets for the whole list of materials and copies it into each of them in a
 * single pass. UpdateMaterialsNow makes the choice once, ApplyTo writes the values, and the object
 * is then destroyed. Callers reach it through Instance, which is null before creation and after
 * destruction.
 */
namespace Velorn.Game.Devices;

/// <summary>Gives materials their values for strong or for weak devices, and then removes itself.</summary>
public sealed class MaterialConfigurator : Component
{
    public static MaterialConfigurator? Instance { get; private set; }

    public List<MaterialConfig> allMaterialConfigurations = [];

    /// <summary>Always use the values for weak devices.</summary>
    public bool m_forceMobile;

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        // A newer configurator may have taken over Instance; destroying the older one must not
        // clear it.
        if (Instance == this)
            Instance = null;
    }

    public void UpdateMaterialsNow(bool forceDesktop, bool forceMobile)
    {
        // forceDesktop wins over everything, even when forceMobile is also true. Without it, any
        // one of the three mobile conditions is enough to select the mobile values.
        var isDesktop = forceDesktop || !Utils.isMobilePlatform && !forceMobile && !m_forceMobile;
        foreach (var one in allMaterialConfigurations)
        {
            // Entries without a material are skipped, so a gap in the list does not stop the rest.
            if (one.materialReference is { } material)
                (isDesktop ? one.desktopConfig : one.mobileConfig).ApplyTo(material);
        }
        Log.Info($"Materials for {(isDesktop ? "Next-Gen" : "Mobile")} have been applied");
        Object.DestroyNow();
    }

    public sealed class MaterialConfig
    {
        public string name = "Material Name";
        public Material? materialReference;
        public MaterialProperty mobileConfig = new();
        public MaterialProperty desktopConfig = new();
    }

    public sealed class MaterialProperty
    {
        public Colour mainColor = Colour.White;
        public float metallic;
        public float smoothness;
        public Texture? normal;
        public bool enableReflections;
        public bool enableSpecHighlights;

        internal void ApplyTo(Material material)
        {
            (material.Colour, material.Metal, material.Smoothness) = (mainColor, metallic, smoothness);
            (material.NormalMap, material.HasReflections, material.HasHighlights) = (normal, enableReflections, enableSpecHighlights);
        }
    }
}
