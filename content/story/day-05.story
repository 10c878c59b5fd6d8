# The pavilion stands again, and from it one can see the mill.

day 5 "The View" areas=6 stars=9
  reward 30 Trowel=1
  reward 60 Coin=100
  reward 100 Coin=200 Rocket=2

marks
  ruler-toranj           -3,8.4
  ruler-ruler            -2.2,4.4
  ruler-agha             -.7,4
  ruler-cat              -.7,6.4
  ruler-view             -2.2,5.6
  ruler-ruler-2          -1.6,5.6
  ruler-view-2           .7,.9
  ruler-ruler-3          .6,2.6
  ruler-ruler-from       -.7,4.6
  chain-stone            -1.4,5.4
  chain-view             -2,7
  chain-toranj           -4.4,8
  chain-hazelnut         -2.4,9.4
  chain-driver           -.7,9
  chain-teaglass         -.7,6.2
  chain-agha             -1.2,4.8
  chain-ruler            .7,4.2
  chain-stone-2          -4.2,8.2,.8
  chain-stone-from       -2.7,6.6,.5
  chain-stone-3          -2.4,9.4,.7
  chain-stone-4          -.7,9,.8
  chain-stone-5          -.7,6.2,.8
  chain-hazelnut-2       -3.4,9.4
  chain-stone-6          -1.6,13,.6
  pavilion-view          -3,5.4
  pavilion-ladder-van    -.4,5
  pavilion-toranj        -5,8
  pavilion-ruler         -2.4,1.4
  pavilion-uncle         -2.2,5.4
  pavilion-nana          -3.4,7.6
  pavilion-hazelnut      -3.2,9.6
  pavilion-ladder-van-2  -.4,6.4
  pavilion-screw         -2.3,6.9
  pavilion-screw-from    -2.3,6.9,2.6
  pavilion-football      -4.2,6,4.2
  pavilion-football-from -3,9.3,.2
  pavilion-football-2    -4.5,4.7,3.3
  tree-view              -6.6,7.8
  tree-toranj            -6.9,9.6
  tree-agha              -5.7,7.2
  tree-hazelnut          -3.8,7.8
  tree-toranj-2          -7,8.6
  tree-petals            -7.4,7.2,1.8
  tree-petals-2          -7.4,7.2,2.2
  swing-view             -3.4,11
  swing-toranj           -5.4,12.6
  swing-hazelnut         -1.6,11
  swing-ruler            -2.8,9.6
  swing-hazelnut-2       -2.2,11.1
  swing-ruler-2          -3.5,11.4,.45
  swing-ruler-3          -2.9,11.4,.8
  swing-ruler-4          -2.7,11.4,1
  eggs-egg-steam         4.2,6.9,.9
  eggs-view              4.4,7
  eggs-toranj            3.4,9.4
  eggs-nana              5.7,7
  eggs-teaglass          3,7.7
  eggs-raw-eggs          5.2,8.2
  eggs-lid               4.2,6.9,1.25
  eggs-foam              4.2,6.9,1
  eggs-notes             4.2,6.9,1.3
  eggs-view-2            -2.8,6
  eggs-toranj-2          -4,7.4
  eggs-uncle             -2.6,4.6
  eggs-niloo             -1.2,4.2
  eggs-agha              -1.3,6.2
  eggs-moustache-egg     -2.9,6.3,1.2
  eggs-sparkle           -2.9,6.3,1.6
  view-view              -2.6,6
  view-toranj            -4.4,7.6
  view-niloo             -2.4,5.6
  view-agha              -.7,6.6
  view-nana              -3,8.2
  view-ruler             -1.2,4.2
  view-agha-2            -.7,8.8

prop Stone passed-stone at=chain-stone pace=4 air
prop EggSteam steam at=eggs-egg-steam
prop RawEggs nest at=eggs-raw-eggs size=1.4 pace=2 air
prop MoustacheEgg egg-moustache at=eggs-moustache-egg size=1.3 air
prop BootsEgg egg-boots at=eggs-moustache-egg size=1.3 air

task 10040 "مهندس خط‌کش" "Mr. Ruler" start icon=iso-gazebo-ruined
  dark "شش روز مانده به نوروز" "Six days to Nowruz" sudden time=2.2
    cut Wheat close
    show Footprints
    put toranj ruler-toranj face=right
    put mr-ruler ruler-ruler face=right
    put agha-joon ruler-agha face=right
    put cat ruler-cat face=right
  camera ruler-view close time=1.8
    hide Mist.6 after=.5
    hide Footprints after=1.4
    act mr-ruler work time=2.4 after=.6
  mr-ruler "کلاه‌فرنگی ۴٫۲۵ درجه کجه." "This pavilion leans 4.25 degrees." to=agha-joon
  agha-joon happy "سرت رو یه کم کج کن. …دیدی؟ صافه!" "Tilt your head a little. …There. Straight!" hears=surprised side=left
  walk mr-ruler ruler-ruler-2 face=right
  act mr-ruler work time=1.4
    act cat surprised after=.4
    sound CAT_MEOW after=.4
  mr-ruler "گربه: ۰٫۶۲ متر. آبتون کجاست؟" "Cat: 0.62 metres. Now, where's your water?" to=toranj
  toranj "توی حوضه. سیب‌زمینی نگهش داشته." "In the fountain. A potato is holding it."
  camera ruler-view-2 insert time=1.2
    walk mr-ruler ruler-ruler-3 from=ruler-ruler-from face=right
  set Potato sprout
    puff glitter Potato after=.4
    sound PLANTS_RUSTLING after=.4
    act mr-ruler surprised after=.6
  mr-ruler surprised "جوونه زده! این تو آیین‌نامه نیست!" "It has a leaf! That's not in the manual!" hears=happy

task 10041 "زنجیر دست‌ها" "A Chain of Hands" stars=1 after=10040 icon=rubble
  camera chain-view close time=1
    put toranj chain-toranj face=right
    put hazelnut chain-hazelnut face=right
    put mr-notatall chain-driver face=right
    put mrs-teaglass chain-teaglass face=left
    put agha-joon chain-agha face=left
    put mr-ruler chain-ruler face=left
  toranj happy "سنگ‌ها رو دست‌به‌دست کنین!" "Pass the stones along!" to=hazelnut
  # One stone, once round the ring, and back on the heap.
  walk Stone chain-stone-2 from=chain-stone-from
    sound MASONRY1
  walk Stone chain-stone-3
  walk Stone chain-stone-4
  walk Stone chain-stone-5
  walk Stone chain-stone-from
  walk Stone chain-stone-2
    sound MASONRY2
  walk Stone chain-stone-3
    act hazelnut surprised after=.3
  hazelnut surprised "این یکی که همین الان دستم بود!" "I've had this one before!"
  mr-ruler "هر سنگ ۱۲٫۵۰ متر رفته. پیشرفت: ۰٫۰۰." "Each stone moved 12.50 metres. Progress: 0.00."
  toranj "فندق، برو کنار! حلقه رو باز کنیم!" "Hazelnut, step aside! Let's open the ring!" to=hazelnut
  walk hazelnut chain-hazelnut-2 face=right
    walk Stone chain-stone-6
  hide Stone
    act toranj work time=1.8
    act mr-notatall work time=1.8 after=.15
    act mrs-teaglass work time=1.8 after=.3
    act agha-joon work time=1.8 after=.45
    sound SONG_CLIP_3
    puff dust Rubble after=.4
    puff stone-chips Rubble after=.9
    puff dust Rubble after=1.4
    hide Rubble after=1.6
  set Area.6 restored
    puff restored Rubble
    zoom mid time=2
    act toranj happy time=2
    act hazelnut happy time=2 after=.15
    act mr-notatall happy time=2 after=.3
    act mrs-teaglass happy time=2 after=.45
    act agha-joon sad time=2.4
  agha-joon sad "…ما سی سال همین‌جوری دور خودمون چرخیدیم." "…We went round like that for thirty years." to=toranj

task 10042 "ساختن کلاه‌فرنگی" "Raise the Pavilion" stars=3 after=10041 icon=Pavilion
  camera pavilion-view 4 time=1
    set LadderVan ladder
    put LadderVan pavilion-ladder-van face=right
    put toranj pavilion-toranj face=right
    put mr-ruler pavilion-ruler face=left
    put uncle-pinwheel pavilion-uncle face=left
    put nana-golab pavilion-nana face=right
    put hazelnut pavilion-hazelnut face=right
  toranj happy "یه سقفه دیگه! فقط یه کار کوچیکه!" "It's only a roof! Just one small job!" to=mr-ruler
  mr-ruler surprised "کوچیک؟ ۴٫۸۰ متره!" "Small? It's 4.80 metres!"
  uncle-pinwheel "وانت سقف رو می‌بره بالا. نفس نکشین!" "The pickup lifts the roof. Nobody breathe!" side=left
  sound CAR_REPAIR hush
    act uncle-pinwheel work time=2
    act toranj fear time=2
    puff dust Pavilion after=.8
    act nana-golab surprised
    act hazelnut surprised after=.15
  bubble LadderVan "هندو…" "Mel…" time=1.2
    act LadderVan talk time=1.2
  bubble toranj "هیسسس!" "Shhh!" time=1.4
    act mr-ruler surprised
    act uncle-pinwheel surprised after=.15
  pick Pavilion
  act toranj happy time=1.8
    act nana-golab happy time=1.8 after=.15
    act hazelnut happy time=1.8 after=.3
    act mr-ruler happy time=1.8 after=.45
    sound CLAPPING
    walk LadderVan pavilion-ladder-van-2
  hide LadderVan
    puff dust pavilion-ladder-van-2
  uncle-pinwheel happy "جا افتاد! فقط یه…" "It fits! There's just one…" to=nana-golab side=left
  nana-golab "…پیچ. کو؟" "…screw. Well, where is it?" hears=surprised
  walk Screw pavilion-screw from=pavilion-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle pavilion-screw
    wait 1
    act nana-golab happy time=1
  hide Screw
    act hazelnut work time=.8
  walk Football pavilion-football from=pavilion-football-from
    sound PING_PONG_BALL_HIT
  walk Football pavilion-football-2
  puff ring-sparkle pavilion-football-2
    act hazelnut happy time=1.4
    act toranj surprised
    act uncle-pinwheel surprised after=.15
  hazelnut "گُل! …کی می‌ره بیاردش؟" "Goal! …Who's going up to get it?" to=toranj
  hide Football

task 10043 "درخت قهرو" "The Sulking Tree" stars=1 after=10041 icon=tree-blossom
  camera tree-view close time=1
    put toranj tree-toranj face=right
    put agha-joon tree-agha face=left
    put hazelnut tree-hazelnut face=left
  hazelnut "چرا این یکی گل نداره؟" "Why has this one got no blossom?" to=agha-joon
  agha-joon "قهره. درخت سال‌ها می‌تونه قهر بمونه." "It's sulking. A tree can sulk for years." side=left
  toranj "خب، چی‌کار کنیم؟" "So what can one do?" to=agha-joon
  agha-joon sad "یکی باید اول سلام کنه." "Someone must say hello first."
  walk toranj tree-toranj-2 face=right
  toranj happy "همین؟ …سلام!" "Is that all? …Hello!" to=agha-joon
  # The tree thinks it over.
  wait 1
    zoom 2.7 time=1
  set OldTree restored
    puff blossom-petals tree-petals after=.4
    puff restored OldTree after=.4
    puff petals tree-petals-2 after=1
    sound BIRD_CHIRPING after=.4
    act toranj happy time=2 after=.6
    act hazelnut happy time=2 after=.75
  toranj happy "جواب داد! چه آسون بود!" "It answered! That was easy!"
  act agha-joon sad time=1.2
  agha-joon sad "…آره. برای تو." "…Yes. For you."

task 10044 "تاب" "The Swing" stars=1 after=10043 icon=Swing
  camera swing-view close time=1
    put toranj swing-toranj face=right
    put hazelnut swing-hazelnut face=left
    put mr-ruler swing-ruler face=left
  pick Swing
  walk hazelnut swing-hazelnut-2 face=left
    act toranj happy time=1.4
    sound BIRD_CHIRPING
  mr-ruler "صبر کنین! اول آزمایش ایمنی." "Wait! First, the safety test." to=hazelnut hears=sad
  walk mr-ruler swing-ruler-2 face=right through
  walk mr-ruler swing-ruler-3 face=right as=happy through
    sound BIRD_CHIRPING
  walk mr-ruler swing-ruler-2 face=right as=happy through
  walk mr-ruler swing-ruler-4 face=right as=happy through
  walk mr-ruler swing-ruler-2 face=right as=happy through
  dark "یک ساعت بعد" "One hour later" time=.8
    act hazelnut sad time=.1 then=sad
    act mr-ruler happy time=.1 then=happy
  hazelnut sad "نوبت من شد؟" "Is it my turn now?" side=left
  mr-ruler happy "هنوز ۳٫۰۰ آزمایش مونده!" "There are still 3.00 tests to go!"
  toranj "مهندس، دارین می‌خندین!" "Mr. Ruler, you're laughing!"
  act mr-ruler surprised
  mr-ruler surprised "فقط ۲٫۵۰ ثانیه. خطای دستگاه!" "Only for 2.50 seconds. Instrument error!"

task 10045 "تخم‌مرغ رنگی" "Painted Eggs" stars=2 halves after=10042 icon=egg-bowl
  half
    camera eggs-view close time=1
      put toranj eggs-toranj face=right
      put nana-golab eggs-nana face=left
      put mrs-teaglass eggs-teaglass face=right
      show RawEggs
    nana-golab "چهل تا تخم‌مرغ رو کجا بپزم؟" "Where does one boil forty eggs?" to=mrs-teaglass
    turn nana-golab face=left
      camera Samovar insert time=.8
      puff ring-sparkle eggs-egg-steam after=.7
      wait 1.6
    nana-golab happy "سماورت که بی‌کاره، نه؟" "Your samovar's free, isn't it?"
    mrs-teaglass surprised "بی‌کار؟ داره دم می‌کشه!" "Free? It's brewing!" side=left
    nana-golab "از پریروز؟" "Since the day before yesterday?"
    act mrs-teaglass sad time=1.2
    mrs-teaglass sad "…عسلی یا سفت؟" "…Soft or hard?" side=left
    # The samovar gets a hat, and sings about it.
    walk RawEggs eggs-lid
      zoom close time=.8
    show EggSteam
      puff foam eggs-foam
      sound SONG_CLIP_1
      puff notes eggs-notes after=.5
      act nana-golab happy time=2.4
      act toranj happy time=2.4 after=.15
  half
    camera eggs-view-2 close time=1
      hide EggSteam RawEggs
      put toranj eggs-toranj-2 face=right
      put uncle-pinwheel eggs-uncle face=left
      put niloo eggs-niloo face=left
      put agha-joon eggs-agha face=left
    toranj happy "هر کی یه همسایه نقاشی کنه!" "Everybody draws a neighbour on an egg!" to=uncle-pinwheel
    act toranj work time=2
      act uncle-pinwheel work time=2 after=.15
      act agha-joon work time=2 after=.3
      sound SWEEPING
      puff confetti EggBowl after=1
      show EggBowl after=1.4
      puff restored EggBowl after=1.4
    show MoustacheEgg
      puff ring-sparkle eggs-sparkle
      sound PING_PONG_BALL_HIT
      act uncle-pinwheel surprised after=.4
    uncle-pinwheel surprised "این منم؟ این که فقط سبیله!" "Is this me? It's only a moustache!"
    niloo "شرح عکس: «شباهت کامل.»" "Caption: “Perfect likeness.”"
    hide MoustacheEgg
      show BootsEgg
      puff ring-sparkle eggs-sparkle
      sound DESIRE
      act toranj surprised after=.4
    toranj "این کیه؟ چکمهٔ زرد پاشه!" "And who's this, in yellow boots?" to=agha-joon
    agha-joon surprised "اون… رنگش چکه کرده." "That… is where the paint dripped."
    hide BootsEgg
      turn agha-joon face=right
      act agha-joon sad time=1.4
      act niloo work time=1.4

task 10046 "نوری در آسیاب" "A Light in the Mill" stars=1 finish icon=Pavilion
  dark "غروب، توی کلاه‌فرنگی" "Sunset, in the pavilion" time=.8
    show Dusk
    cut view-view near
    put toranj view-toranj face=right
    put niloo view-niloo face=left
    put agha-joon view-agha face=left
    put nana-golab view-nana face=right
    put mr-ruler view-ruler face=left
  sound SANTUR
    act niloo work time=2.4
  niloo "صبر کن… زوم می‌کنم…" "Wait… zooming in…" to=toranj
  picture close-window
    wait 2
  niloo surprised "توی آسیاب چراغ روشنه!" "There's a light on in the mill!"
  nana-golab "آسیاب؟ اون که سی ساله بسته‌ست." "The mill? It's been shut for thirty years." side=left
  agha-joon "کرم شب‌تابه." "Fireflies."
  mr-ruler "توی اسفند؟" "In March?" side=left
  agha-joon "زود اومده." "Early ones."
  picture off
    act toranj surprised
    act nana-golab surprised after=.15
    act mr-ruler surprised after=.3
  walk agha-joon view-agha-2 face=right
    bubble agha-joon "برم چای بریزم. دو تا." "I'll go and pour the tea. Two."
  dark stays time=.2
    hide Dusk
