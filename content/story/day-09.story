# Agha Joon takes two teas to the mill, and the water comes back.

day 9 "Making Up" areas=11 stars=13
  reward 30 Coin=150
  reward 60 Trowel=2
  reward 100 InfiniteHeart=60 Pinwheel=2

marks
  cold-agha            .7,15.2
  cold-toranj          -.7,17.5
  cold-view            .4,16.8
  cold-agha-2          .7,16.8
  cold-agha-3          .7,15.4
  cold-toranj-2        -.5,16.2
  bridge-view          1.2,18
  bridge-toranj        -.7,20.6
  bridge-ruler         .8,20.2
  bridge-uncle         .6,16.4
  bridge-cat           .7,18
  bridge-cat-2         2.5,17.6,.55
  bridge-uncle-2       1.1,17.2
  bridge-screw         .7,18.2
  bridge-screw-from    .7,18.2,2.6
  hello-view           9.8,19.6
  hello-agha           10.6,18.5
  hello-agha-from      10.4,17.2
  hello-toranj         9.1,22.8
  hello-niloo          11.8,16.7
  hello-drizzle        9.2,20.5
  hello-drizzle-from   8.6,20
  apples-view          12.2,24
  apples-drizzle       14.2,24.2
  apples-agha          14.6,22.6
  apples-toranj        11,26.2
  apples-hazelnut      12.6,26.6
  apples-notes         14.2,24.2,1.8
  apples-notes-2       14.6,22.6,1.6
  apples-petals        9.7,25.8,1.8
  apples-petals-2      12.3,24.3,1.8
  apples-petals-3      12.6,21.6,1.8
  apples-held-apples   11,26.2,2.5
  pond-view            3.8,24.8
  pond-toranj          1.8,25.2
  pond-hazelnut        3.6,22.6
  pond-cat             1.6,23.2
  pond-cut             3.6,25
  pond-cat-2           3.4,24.2
  spring-handle1       -.75,26.75,.2
  spring-handle2       .3,26.1,.2
  spring-view          -.2,26
  spring-agha          1,25.8
  spring-drizzle       -1.3,27.5
  spring-toranj        -1.1,24.9
  spring-nana          1.4,24.2
  spring-uncle         -.4,23.2
  spring-sparkle       -.75,26.75,.8
  spring-sparkle-2     .3,26.1,.8
  spring-view-2        -.2,26.2
  spring-view-3        0,14
  spring-splash        0,23
  spring-splash-2      0,19
  spring-splash-3      0,15.5
  spring-view-4        3,1
  spring-splash-4      0,9
  spring-splash-5      0,4
  spring-toranj-2      3.4,.6
  spring-ruler         4.8,-.6
  spring-view-5        19,0
  spring-splash-6      8,0
  spring-splash-7      17,0
  spring-splash-8      21,0
  spring-splash-9      23,0
  spring-view-6        4,.2
  retire-view          .9,.9
  retire-toranj        .7,2.9
  retire-agha          -.8,2.7
  retire-drizzle       -2.2,2
  retire-nana          2.9,.3
  retire-uncle         2.4,-1
  retire-hazelnut      3.8,-.6
  retire-cat           2.2,3
  retire-view-2        -.4,-.4
  retire-flying-potato .58,.58,9
  retire-fireworks     0,0,4

prop HeldApples seven-apples at=apples-held-apples size=1.7 air
prop Handle1 spring-handle at=spring-handle1 air
prop Handle2 spring-handle at=spring-handle2 air
prop FlyingPotato potato-plant at=Potato size=1.4 pace=4.5 air

task 10080 "چای سرد" "Cold Tea" start icon=tea-glass
  dark "دو روز مانده به نوروز" "Two days to Nowruz" sudden time=2.2
    cut Wheat close
    show Footprints
    put agha-joon cold-agha face=left
    put toranj cold-toranj face=right
  camera cold-view close time=2.2
    hide Mist.11 after=1
    hide Footprints after=1.6
    wait 2.6
  walk agha-joon cold-agha-2 face=right
  bubble agha-joon "…قند یادم رفت." "…I forgot the sugar."
  walk agha-joon cold-agha-3
  walk agha-joon cold-agha-2 face=right
  bubble agha-joon "…سرد شد. عوضش کنم." "…It's gone cold. I'll change it."
  walk agha-joon cold-agha-3
  toranj "آقاجون." "Agha Joon." to=agha-joon
  turn agha-joon face=left
    wait .8
  toranj "فقط یه کار کوچیکه." "Just one small job."
  agha-joon sad "این یکی کوچیک نیست، ترنج." "This one isn't small, Toranj."
  walk toranj cold-toranj-2 face=right
  toranj happy "پس دوتایی می‌ریم." "Then we'll go together."

task 10081 "پل" "The Footbridge" stars=2 after=10080 icon=Bridge
  camera bridge-view close time=1
    put toranj bridge-toranj face=right
    put mr-ruler bridge-ruler face=right
    put uncle-pinwheel bridge-uncle face=left
    put cat bridge-cat face=right
  act mr-ruler work time=1.6
  mr-ruler "بار مجاز: ۲٫۷۵… نه، ۲٫۷۴…" "Safe load: 2.75… no, 2.74…" to=toranj
  walk cat bridge-cat-2 face=right through
    sound CAT_MEOW
  toranj surprised "$Cat رد شد!" "$Cat is already across!"
  mr-ruler surprised "…گربه محاسبه کرده." "…The cat has done the sums."
  uncle-pinwheel happy "هر جا پا گذاشت، یه تخته! سه، دو، یک…" "A plank for every paw! Three, two, one…" side=left
  walk uncle-pinwheel bridge-uncle-2 face=right
  act uncle-pinwheel work time=2.2
    sound BUILDING
    puff crate-chips Bridge after=.4
    puff dust Bridge after=1.4
    set Bridge restored after=1.8
    puff restored Bridge after=1.8
  act toranj happy time=1.8
    act mr-ruler happy time=1.8 after=.15
    act cat happy time=1.8 after=.3
  walk Screw bridge-screw from=bridge-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle bridge-screw
    wait 1
  mr-ruler happy "پل: ۱٫۰۰. پیچ اضافه: ۱٫۰۰." "Bridges: 1.00. Screws left over: 1.00." to=toranj
  hide Screw

task 10082 "سلام" "Hello" stars=3 after=10081 icon=Mill
  camera hello-view close time=1.2
    walk agha-joon hello-agha from=hello-agha-from face=left
    put toranj hello-toranj face=right
    put niloo hello-niloo face=left
  act agha-joon idle time=.8
  sound DOOR_BELL hush
    wait 2
  # Yellow boots, and at last the rest of him.
  sound DOOR_OPEN
    walk uncle-drizzle hello-drizzle from=hello-drizzle-from face=right through
    zoom 2.6 time=1.8
    act toranj surprised after=.4
    act niloo surprised after=.55
  agha-joon happy "سلام!" "Hello!" side=left
    uncle-drizzle happy "سلام!" "Hello!"
  agha-joon happy "اول شما!" "After you!" side=left
  uncle-drizzle happy "نه، اول شما!" "No, after you!"
  agha-joon "محاله! اول…" "Out of the question! After…" side=left
  toranj surprised "وای، دوباره نه!" "Oh no, not again!" to=agha-joon
  # Then they both laugh.
  wait .7
  act agha-joon happy time=2.5
    act uncle-drizzle happy time=2.5 after=.15
    sound DESIRE
  niloo "از این یکی فیلم نمی‌گیرم." "This one I'm not filming." to=toranj
  act uncle-drizzle work time=1.6
    sound DRINK_GLASS
  uncle-drizzle "…چایت سرده." "…Your tea is cold." to=agha-joon side=left
  agha-joon sad "سی سال تو راه بود." "It was thirty years on its way."
  uncle-drizzle happy "خوشمزه‌ست." "It's delicious." side=left
  zoom near time=.8
  pick Mill
  set agha-joon plain
    act toranj happy time=2.2
    act agha-joon happy time=2.2 after=.15
    act uncle-drizzle happy time=2.2 after=.3
    act niloo happy time=2.2 after=.45
    sound BIRD_CHIRPING

task 10083 "باغ سیب" "The Apple Orchard" stars=1 after=10082 icon=seven-apples
  camera apples-view near time=1
    put uncle-drizzle apples-drizzle face=left
    put agha-joon apples-agha face=left
    put toranj apples-toranj face=right
    put hazelnut apples-hazelnut face=right
  sound SONG_CLIP_2
    puff notes apples-notes
    puff notes apples-notes-2 after=1.4
    act uncle-drizzle happy time=3.4
    act agha-joon happy time=2 after=1.4
  toranj happy "آهنگ سماور! ولی این‌بار کامل!" "The samovar's tune! And all of it, this time!" to=uncle-drizzle
  set Apples.3 restored
    puff blossom-petals apples-petals after=.4
    set Apples.2 restored after=.9
    puff blossom-petals apples-petals-2 after=.9
    set Apples.1 restored after=1.4
    puff blossom-petals apples-petals-3 after=1.4
    set Apples.4 restored after=1.9
    sound PLANTS_RUSTLING after=.4
    act toranj happy time=2.4 after=.6
    act hazelnut happy time=2.4 after=.75
  toranj "عمو، چرا شب‌ها به گندمم آب می‌دادین؟" "Uncle, why did you water my wheat at night?"
  uncle-drizzle happy "گفتی «همهٔ محله». خب، منم همسایه‌م." "You said “the whole town”. I live here, too."
  show HeldApples
    puff stars apples-held-apples
    sound DESIRE
    act toranj victory time=1.8
  toranj happy "سیب زمستونی! شیش تا سین! یکی مونده." "Apples are seeb: six S-things! One to go."
  hide HeldApples
    show Seven.apples
  hazelnut happy "سیب‌زمینی! اونم سین داره!" "Spud! That starts with S, too!" to=agha-joon
  agha-joon "اون سرِ کاره." "He's on duty." side=left

task 10084 "برکهٔ مرغابی" "The Duck Pond" stars=1 after=10081 icon=Pond
  camera pond-view close time=1
    put toranj pond-toranj face=right
    put hazelnut pond-hazelnut face=left
    put cat pond-cat face=right
  act toranj work time=1.8
    act hazelnut work time=1.8 after=.15
    sound PLANTS_RUSTLING
    puff leaves Pond after=.5
    puff grass-cut pond-cut after=1.1
  set Pond restored
    puff splash Pond after=.4
    puff restored Pond after=.4
    sound FALL_IN_WATER after=.4
    act toranj happy time=2 after=.5
    act hazelnut happy time=2 after=.65
  hazelnut happy "یک، دروازه‌بان! دو، دفاع! سه، چهار، پنج…" "One in goal! Two in defence! Three, four, five…" to=toranj
  walk cat pond-cat-2 from=pond-cat face=right through
    puff splash pond-cat-2 after=1.9
  hazelnut surprised "شیش… چرا پشمالوئه؟" "Six… why is he furry?"
  toranj happy "اون که $Cat خودمونه!" "That's our own $Cat!"
  hazelnut happy "تعویض!" "Substitution!"
  act cat surprised
    sound CAT_MEOW
    puff splash pond-cat-2
  walk cat pond-cat through
    act toranj happy time=1.4
    act hazelnut happy time=1.4 after=.15

task 10085 "دو دسته، یک آب" "Two Handles, One Water" stars=4 halves after=10082 icon=Spring
  half
    camera spring-view close time=1
      put agha-joon spring-agha face=left
      put uncle-drizzle spring-drizzle face=right
      put toranj spring-toranj face=left
      put nana-golab spring-nana face=left
      put uncle-pinwheel spring-uncle face=left
    toranj happy "دو دسته، یک آب! پشت عکس نوشته بود!" "Two handles, one water! Like it says on the photo!" to=uncle-drizzle
    show Handle1
      puff ring-sparkle spring-sparkle
      sound METAL_RUSTLING
      wait .8
    uncle-drizzle "یکیش پیش من بود." "I had one of them."
    show Handle2
      puff ring-sparkle spring-sparkle-2
      sound METAL_RUSTLING
      wait .8
    agha-joon "اون یکی زیر بالش من." "I had the other. Under my pillow." to=uncle-drizzle side=left
    act agha-joon walk time=2
      act uncle-drizzle walk time=2 after=.15
      sound METAL_RUSTLING
      puff dust Spring after=1
    uncle-pinwheel sad "زنگ زده! تکون نمی‌خوره!" "Rusted solid! It won't budge!" to=nana-golab
    nana-golab happy "روغن می‌خوای؟ مالِ سی سال پیش؟" "Grease, anyone? Thirty years old?" side=left
    act nana-golab work time=1.6
      sound SPRAYING
      puff foam Spring after=.8
    toranj happy "ننه! لازم شد!" "Nana! It came in handy!" to=nana-golab
    act nana-golab surprised time=1.2
    nana-golab happy "…وا! راست می‌گی." "…Well I never. It did."
    set Area.11 restored
      puff restored Spring
      zoom 5 time=2
      sound DESIRE
      act nana-golab happy time=2.2
      act toranj happy time=2.2 after=.15
      act uncle-pinwheel happy time=2.2 after=.3
  half
    camera spring-view-2 close time=1
      put agha-joon spring-agha face=left
      put uncle-drizzle spring-drizzle face=right
      put toranj spring-toranj face=left
    agha-joon happy "اول شما…" "After you…" to=uncle-drizzle
    bubble toranj "آقاجون!" "Agha Joon!" time=1.4
      act toranj fear time=1.4
    agha-joon happy "با هم!" "Together!" side=left
      uncle-drizzle happy "با هم!" "Together!"
    act agha-joon walk time=2
      act uncle-drizzle walk time=2 after=.15
      sound METAL_RUSTLING hush
      puff splash Spring after=1.6
      hide Handle1 Handle2 after=1.8
      set Spring restored after=1.8
      puff restored Spring after=1.8
    # The camera runs with the water.
    camera spring-view-3 5.2 time=2.4
      set Channel town
      sound WATERWAY
      puff splash spring-splash after=.5
      puff splash spring-splash-2 after=1.1
      puff splash spring-splash-3 after=1.8
    camera spring-view-4 5.2 time=2
      puff splash spring-splash-4 after=.5
      puff splash spring-splash-5 after=1.1
      puff splash Fountain after=1.6
      put toranj spring-toranj-2 face=right after=.6
      put mr-ruler spring-ruler face=left after=.6
    camera spring-view-5 5.2 time=2.2
      sound WATERWAY
      puff splash spring-splash-6 after=.7
      puff splash spring-splash-7 after=1.5
      puff splash spring-splash-8 after=2
    sound DOG_BARK_SOUND
      puff splash spring-splash-9
      wait .9
    camera spring-view-6 close time=1.6
      act mr-ruler happy time=2
    toranj happy "مهندس! چند لیتر بود؟" "Mr. Ruler! How many litres was that?" to=mr-ruler
    mr-ruler happy "اندازه نگرفتم. داشتم نگاه می‌کردم." "I didn't measure it. I was watching."

task 10086 "بازنشستگی سیب‌زمینی" "The Potato Retires" stars=2 finish icon=potato-plant
  camera retire-view 3.3 time=1
    put toranj retire-toranj face=right
    put agha-joon retire-agha face=right
    put uncle-drizzle retire-drizzle face=right
    put nana-golab retire-nana face=left
    put uncle-pinwheel retire-uncle face=left
    put hazelnut retire-hazelnut face=left
    put cat retire-cat face=right
  sound WATERWAY
    puff foam Potato
    puff splash Fountain after=.7
    wait 1.4
  hazelnut "چرا حوض قُل‌قُل می‌کنه؟" "Why is the fountain growling?" to=nana-golab
  nana-golab "ماهی‌ها رو بردم تو تُنگ. محض احتیاط." "I've put the fish in a bowl. Just in case." side=left
  agha-joon sad "…سیب‌زمینی خسته شده." "…The potato is tired." to=toranj
  uncle-pinwheel surprised "برین عقب! سه، دو، یک…" "Stand back! Three, two, one…" to=toranj
  camera retire-view-2 mid time=1
    hide Potato
    walk FlyingPotato retire-flying-potato
    show Leap after=.4
    puff splash Potato
    sound FIRE_WORKS
    act toranj surprised
    act agha-joon surprised after=.15
    act uncle-drizzle surprised after=.3
    act nana-golab surprised after=.45
    act uncle-pinwheel surprised after=.6
  hide FlyingPotato
    puff fireworks retire-fireworks
    act hazelnut happy time=1.4
  hazelnut happy "گُل! از شهر هم زد بیرون!" "Goal! Right out of town!" to=toranj
  hide Leap
    sound FALL_IN_WATER hush
    puff splash Fountain
    hide Fountain after=.6
    show CleanBasin after=.6
    camera retire-view close time=2
    wait 2.2
  toranj sad "آبش… از جای ستاره رفت." "The water… it went out through the star." to=agha-joon hears=sad
  act toranj sad time=2.2
    act agha-joon sad time=2.2 after=.15
    act uncle-drizzle sad time=2.2 after=.3
  nana-golab "…چای؟" "…Tea?" to=toranj hears=sad
  picture close-teapot
    sound DRINK_GLASS after=.6
    wait 3.4
  dark stays time=.2
  picture off
