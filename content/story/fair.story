# The New Year fair: its opening, and for each decoration a preview and the scene that puts it up for good.

marks
  fair-lawn 10.7,10.7
  fair-news-view 2.2,2.2
  fair-news-toranj .6,3
  fair-news-uncle 3,.6
  fair-news-uncle-from 7,.6
  fair-eggs 12.2,12.2
  fair-eggs-guest 10.9,12.9
  fair-sprouts 9.8,12.4
  fair-sprouts-guest 8.7,12.9
  fair-goldfish 12.4,9.8
  fair-goldfish-guest 12.9,8.7
  fair-balloons 7.5,12.5
  fair-balloons-guest 8.6,12.3
  fair-peep-box 7.7,10.4
  fair-peep-box-guest 6.7,11.2
  fair-puppet-tent 12.3,7.6
  fair-puppet-tent-guest 12.9,8.7
  fair-big-wheel 10.3,7.3
  fair-big-wheel-guest 8.8,7.9
  fair-dragon 10.1,10.1
  fair-dragon-guest 8.9,11.5

prop FairEggs iso-fair-eggs at=fair-eggs prize size=.8
prop FairSprouts iso-fair-sprouts at=fair-sprouts prize size=.8
prop FairGoldfish iso-fair-goldfish at=fair-goldfish prize size=.8
prop FairBalloons iso-fair-balloons at=fair-balloons prize size=.8
prop FairPeepBox iso-fair-peep-box at=fair-peep-box prize size=.85
prop FairPuppetTent iso-fair-puppet-tent at=fair-puppet-tent prize size=.9
prop FairBigWheel iso-fair-big-wheel at=fair-big-wheel prize
prop FairDragon iso-fair-dragon at=fair-dragon prize size=.68

scene 20100 "عیدانه" "The New Year Fair" icon=fair-dragon
  camera fair-news-view near time=1.2
    put toranj fair-news-toranj face=right
  walk uncle-pinwheel fair-news-uncle from=fair-news-uncle-from
  act uncle-pinwheel happy
    puff confetti fair-news-view after=.4
    puff fireworks Fountain after=.5
    sound FIRE_WORKS
    wait 1.6
  uncle-pinwheel happy term=Scenario/Fair/Start1 to=toranj hears=surprised
  toranj surprised term=Scenario/Fair/Start2
  uncle-pinwheel term=Scenario/Fair/Start3 hears=happy
  camera fair-lawn mid time=1.4
    puff petals fair-lawn after=1.2
    sound SANTUR
    wait 2.6

scene 20101 "همهٔ عیدانه" "The Whole Fair" icon=fair-dragon preview
  camera fair-lawn near time=1.2
  show FairEggs
    sound PING_PONG_BALL_HIT
    wait .35
  show FairSprouts
    sound PING_PONG_BALL_HIT
    wait .35
  show FairGoldfish
    sound PING_PONG_BALL_HIT
    wait .35
  show FairBalloons
    sound PING_PONG_BALL_HIT
    wait .35
  show FairPeepBox
    sound PING_PONG_BALL_HIT
    wait .35
  show FairPuppetTent
    sound PING_PONG_BALL_HIT
    wait .35
  show FairBigWheel
    sound PING_PONG_BALL_HIT
    wait .35
  wait .4
  show FairDragon
    puff fireworks FairDragon
    sound FIRE_WORKS
    wait 1.5

scene 20110 "تخم‌مرغ‌های رنگی" "Painted Eggs" icon=fair-eggs preview
  camera FairEggs close time=1
  show FairEggs
    puff glitter FairEggs
    sound PING_PONG_BALL_HIT
    wait .5

scene 20120 "تخم‌مرغ‌های رنگی" "Painted Eggs" icon=fair-eggs
  camera FairEggs close time=.4
    give FairEggs
    show FairEggs
    put hazelnut fair-eggs-guest face=FairEggs
  act hazelnut happy
    puff petals FairEggs
    sound CLAPPING
    wait 1.2
  bubble hazelnut term=Scenario/Fair/Eggs

scene 20111 "سبزه" "Sprouts" icon=fair-sprouts preview
  camera FairSprouts close time=1
  show FairSprouts
    puff glitter FairSprouts
    sound PING_PONG_BALL_HIT
    wait .5

scene 20121 "سبزه" "Sprouts" icon=fair-sprouts
  camera FairSprouts close time=.4
    give FairSprouts
    show FairSprouts
    put nana-golab fair-sprouts-guest face=FairSprouts
  act nana-golab happy
    puff petals FairSprouts
    sound CLAPPING
    wait 1.2
  bubble nana-golab term=Scenario/Fair/Sprouts

scene 20112 "ماهی قرمز" "Goldfish" icon=fair-goldfish preview
  camera FairGoldfish close time=1
  show FairGoldfish
    puff glitter FairGoldfish
    sound PING_PONG_BALL_HIT
    wait .5

scene 20122 "ماهی قرمز" "Goldfish" icon=fair-goldfish
  camera FairGoldfish close time=.4
    give FairGoldfish
    show FairGoldfish
    put toranj fair-goldfish-guest face=FairGoldfish
  act toranj happy
    puff petals FairGoldfish
    sound CLAPPING
    wait 1.2
  bubble toranj term=Scenario/Fair/Goldfish

scene 20113 "بادکنک‌ها" "Balloons" icon=fair-balloons preview
  camera FairBalloons close time=1
  show FairBalloons
    puff glitter FairBalloons
    sound PING_PONG_BALL_HIT
    wait .5

scene 20123 "بادکنک‌ها" "Balloons" icon=fair-balloons
  camera FairBalloons close time=.4
    give FairBalloons
    show FairBalloons
    put hazelnut fair-balloons-guest face=FairBalloons
  act hazelnut happy
    puff petals FairBalloons
    sound CLAPPING
    wait 1.2
  bubble hazelnut term=Scenario/Fair/Balloons

scene 20114 "شهر فرنگ" "Peep Box" icon=fair-peep-box preview
  camera FairPeepBox close time=1
  show FairPeepBox
    puff glitter FairPeepBox
    sound PING_PONG_BALL_HIT
    wait .5

scene 20124 "شهر فرنگ" "Peep Box" icon=fair-peep-box
  camera FairPeepBox close time=.4
    give FairPeepBox
    show FairPeepBox
    put agha-joon fair-peep-box-guest face=FairPeepBox
  act agha-joon happy
    puff petals FairPeepBox
    sound CLAPPING
    wait 1.2
  bubble agha-joon term=Scenario/Fair/PeepBox

scene 20115 "خیمه‌شب‌بازی" "Puppet Tent" icon=fair-puppet-tent preview
  camera FairPuppetTent close time=1
  show FairPuppetTent
    puff glitter FairPuppetTent
    sound PING_PONG_BALL_HIT
    wait .5

scene 20125 "خیمه‌شب‌بازی" "Puppet Tent" icon=fair-puppet-tent
  camera FairPuppetTent close time=.4
    give FairPuppetTent
    show FairPuppetTent
    put niloo fair-puppet-tent-guest face=FairPuppetTent
  act niloo happy
    puff petals FairPuppetTent
    sound CLAPPING
    wait 1.2
  bubble niloo term=Scenario/Fair/PuppetTent

scene 20116 "چرخ‌وفلک" "Big Wheel" icon=fair-big-wheel preview
  camera FairBigWheel close time=1
  show FairBigWheel
    puff glitter FairBigWheel
    sound PING_PONG_BALL_HIT
    wait .5

scene 20126 "چرخ‌وفلک" "Big Wheel" icon=fair-big-wheel
  camera FairBigWheel close time=.4
    give FairBigWheel
    show FairBigWheel
    put uncle-pinwheel fair-big-wheel-guest face=FairBigWheel
  act uncle-pinwheel happy
    puff petals FairBigWheel
    sound CLAPPING
    wait 1.2
  bubble uncle-pinwheel term=Scenario/Fair/BigWheel

scene 20117 "اژدها" "Dragon" icon=fair-dragon preview
  camera FairDragon near time=1
  show FairDragon
    puff glitter FairDragon
    sound PING_PONG_BALL_HIT
    wait .5

scene 20127 "اژدها" "Dragon" icon=fair-dragon
  camera FairDragon near time=.4
    give FairDragon
    show FairDragon
    put toranj fair-dragon-guest face=FairDragon
  act toranj happy
    puff fireworks FairDragon
    sound FIRE_WORKS
    wait 1.2
  bubble toranj term=Scenario/Fair/Dragon
