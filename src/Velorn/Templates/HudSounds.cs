/*
 * Gives a HUD its sounds: each field gets the clip that is loaded from the interface folder under
 * a fixed name. The notices and the prompt are written through, so the HUD must already have both
 * when AddTo is called.
 */
namespace Velorn.Templates;

/// <summary>What the HUD sounds like.</summary>
public static class HudSounds
{
    public static void AddTo(InGameUIManager hud)
    {
        (hud.notices.sound, hud.notices.badSound, hud.notices.goodSound) = (Sound("Notice"), Sound("NoticeBad"), Sound("NoticeGood"));
        (hud.notices.scoreSound, hud.notices.lostScoreSound) = (Sound("Score"), Sound("ScoreLost"));
        (hud.prompt.availableSound, hud.prompt.goneSound, hud.prompt.doneSound) = (Sound("PromptShow"), Sound("PromptHide"), Sound("PromptDone"));
        hud.showHUDSound = Sound("DisplayShow");
        hud.hideHUDSound = Sound("DisplayHide");
        hud.showTutorialSound = Sound("CardShow");
        hud.hideTutorialSound = Sound("CardHide");
        hud.containemntStart = Sound("BorderStart");
        hud.containemntTick = Sound("BorderTick");
        hud.containemntCanceled = Sound("BorderCancel");
        hud.containemntTeleport = Sound("BorderReturn");
    }

    /// <summary>
    /// Sound("Score") loads Sounds/Interface/Score.ogg, so the names above must match the files.
    /// </summary>
    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Interface/{name}.ogg");
}
